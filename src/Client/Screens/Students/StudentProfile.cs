/*
 * Copies one student's master data, found by the character id in the linker, into the labels of
 * the profile page, with an empty text wherever a plain field is null.
 */
namespace Clubroom.Client.Screens.Students;

public sealed class StudentProfileLinkerModel
{
    public int CharacterId;
}

public sealed class StudentProfileViewModel : ViewModelBase
{
    public string IntroductionLabel = "";
    public string BirthdayLabel = "", BloodTypeLabel = "", StatureLabel = "", FavoriteLabel = "";
    public string MainInstrumentLabel = "", SubInstrumentLabel = "";
}

/// <summary>Who a student is.</summary>
public sealed class StudentProfileController : Controller<StudentProfileViewModel, StudentProfileLinkerModel>
{
    protected override void _Action(StudentProfileViewModel viewModel, StudentProfileLinkerModel? args)
    {
        var student = MasterUtil.Get<MstCharacters>(args!.CharacterId);
        viewModel.IntroductionLabel = student.flavorText ?? "";
        viewModel.BirthdayLabel = student.strBirthday ?? "";
        viewModel.BloodTypeLabel = student.strBloodType ?? "";
        viewModel.StatureLabel = student.strStature ?? "";
        viewModel.FavoriteLabel = student.strFavoriteLabel ?? "";
        // A null part of an interpolated string becomes nothing, but the full-width space between
        // the two stays. So the label is not empty even when both texts are missing.
        viewModel.MainInstrumentLabel = $"{student.strMainInstrument}　{student.strMainInstrumentHistory}";
        viewModel.SubInstrumentLabel = $"{student.strSubInstrument}　{student.strSubInstrumentHistory}";
    }
}
