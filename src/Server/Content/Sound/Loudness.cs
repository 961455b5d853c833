namespace Clubroom.Server.Content.Sound;

/// <summary>Measures how loud sounds are to human ears, in LUFS, as broadcasters do.</summary>
internal static class Loudness
{
    private const int Step = Synthesizer.Rate / 10;

    /// <summary>The mean of all that isn't ten decibels softer than the rest. Four tenths of a second are heard as one.</summary>
    public static double Of(float[] left, float[] right)
    {
        var steps = new double[Math.Max(4, (left.Length + Step - 1) / Step)];
        foreach (var channel in (float[][])[left, right])
        {
            var ear = new Ear();
            for (var i = 0; i < channel.Length; i++)
                steps[i / Step] += ear.Power(channel[i]) / Step;
        }
        var moments = Enumerable.Range(0, steps.Length - 3).Select(i => steps.AsSpan(i, 4).ToArray().Average()).Where(power => power > 1e-7).ToArray();
        if (moments.Length == 0)
            return double.NegativeInfinity;
        var silence = moments.Average() / 10;
        return 10 * Math.Log10(moments.Where(power => power >= silence).Average()) - 0.691;
    }

    /// <summary>Raises all that lies above 2500 Hz by some decibels.</summary>
    public static void Brighten(float[] samples, double decibels)
    {
        var shelf = Filter.Shelf(2500, 0.7, decibels);
        for (var i = 0; decibels != 0 && i < samples.Length; i++)
            samples[i] = (float)shelf.Next(samples[i]);
    }

    /// <summary>What a head lets through: more above 1500 Hz, hardly anything of the lowest notes.</summary>
    private sealed class Ear
    {
        private readonly Filter _head = Filter.Shelf(1681.97, 0.70718, 3.99984);
        private readonly Filter _depth = Filter.HighPass(38.1355, 0.50033);

        public double Power(float value)
        {
            var heard = _depth.Next(_head.Next(value));
            return heard * heard;
        }
    }

    private sealed class Filter(double b0, double b1, double b2, double a1, double a2)
    {
        private double _first, _second;

        public double Next(double value)
        {
            var result = b0 * value + _first;
            (_first, _second) = (b1 * value - a1 * result + _second, b2 * value - a2 * result);
            return result;
        }

        public static Filter Shelf(double hertz, double width, double decibels)
        {
            var k = Math.Tan(Math.PI * hertz / Synthesizer.Rate);
            var (high, band, all) = (Math.Pow(10, decibels / 20), Math.Pow(10, decibels / 40), 1 + k / width + k * k);
            return new((high + band * k / width + k * k) / all, 2 * (k * k - high) / all, (high - band * k / width + k * k) / all, 2 * (k * k - 1) / all, (1 - k / width + k * k) / all);
        }

        public static Filter HighPass(double hertz, double width)
        {
            var k = Math.Tan(Math.PI * hertz / Synthesizer.Rate);
            var all = 1 + k / width + k * k;
            return new(1, -2, 1, 2 * (k * k - 1) / all, (1 - k / width + k * k) / all);
        }
    }
}
