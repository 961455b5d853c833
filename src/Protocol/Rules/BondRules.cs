using MasterModel;

namespace Clubroom.Protocol.Rules;

/// <summary>How far a bond with a student has to grow.</summary>
public static class BondRules
{
    /// <summary>The points since the first day at which each level is reached; the first one needs none.</summary>
    public static int[] Thresholds(this MstCharacterExpParameters steps)
    {
        var sum = 0;
        return
        [
            .. new[]
            {
                steps.level1, steps.level2, steps.level3, steps.level4, steps.level5, steps.level6, steps.level7, steps.level8, steps.level9,
                steps.level10, steps.level11, steps.level12, steps.level13, steps.level14, steps.level15, steps.level16, steps.level17, steps.level18,
            }.Select(step => sum += step),
        ];
    }
}
