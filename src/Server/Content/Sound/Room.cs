namespace Clubroom.Server.Content.Sound;

/// <summary>A small hall: eight echoes that feed one another and lose their brightness on the way.</summary>
internal static class Room
{
    private static readonly int[] Lengths = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2819];

    /// <summary>The first echoes, from the walls: the samples that each takes, and how much of it either ear hears.</summary>
    private static readonly (int Way, float Left, float Right)[] Walls =
        [(577, 0.5f, 0.1f), (811, 0.1f, 0.45f), (1153, 0.36f, 0.12f), (1487, 0.1f, 0.34f), (1931, 0.26f, 0.08f), (2311, 0.06f, 0.22f)];

    /// <summary>Seconds after which nothing is left to hear.</summary>
    public const double Tail = 1.6;

    public static void Add(Track track, float share)
    {
        var lines = Array.ConvertAll(Lengths, length => new float[length]);
        var places = new int[Lengths.Length];
        var dull = new float[Lengths.Length];
        // Each way round a line loses so much that all fade together.
        var keep = Array.ConvertAll(Lengths, length => MathF.Pow(0.001f, length / (float)(Tail * Synthesizer.Rate)));
        Span<float> heard = stackalloc float[8];
        (Surface, Surface)[] rough = [(new(229), new(251)), (new(83), new(97))];
        // Walls throw back little of the bass, which would only boom.
        var (before, boom) = (new float[4096], 0f);
        for (var i = 0; i < track.Length; i++)
        {
            var sum = 0f;
            for (var n = 0; n < 8; n++)
            {
                dull[n] += (lines[n][places[n]] - dull[n]) * 0.62f;
                heard[n] = dull[n] * keep[n];
                sum += heard[n];
            }
            var (left, right) = (track.Left[i], track.Right[i]);
            boom += ((left + right) * 0.5f - boom) * 0.03f;
            before[i & 4095] = (left + right) * 0.5f - boom;
            var (near, far) = (0f, 0f);
            foreach (var wall in Walls)
            {
                var echo = before[(i - wall.Way) & 4095];
                near += echo * wall.Left;
                far += echo * wall.Right;
            }
            var (toLeft, toRight) = (0.4f * (left - boom + near), 0.4f * (right - boom + far));
            foreach (var (one, other) in rough)
                (toLeft, toRight) = (one.Scatter(toLeft), other.Scatter(toRight));
            for (var n = 0; n < 8; n++)
            {
                lines[n][places[n]] = heard[n] - sum * 0.25f + (n % 2 == 0 ? toLeft : toRight);
                if (++places[n] == Lengths[n])
                    places[n] = 0;
            }
            track.Left[i] = left + (heard[0] + heard[2] - heard[4] + heard[6] + near) * share;
            track.Right[i] = right + (heard[1] - heard[3] + heard[5] + heard[7] + far) * share;
        }
    }

    /// <summary>A wall that isn't smooth: a clap comes back from it as a rustle, not as a clap.</summary>
    private sealed class Surface(int depth)
    {
        private readonly float[] _waiting = new float[depth];
        private int _place;

        public float Scatter(float value)
        {
            var back = _waiting[_place] - 0.65f * value;
            _waiting[_place] = value + 0.65f * back;
            _place = _place + 1 == depth ? 0 : _place + 1;
            return back;
        }
    }
}
