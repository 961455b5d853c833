using System.Reflection;
using System.Text;
using Clubroom.Protocol.Api;
using Clubroom.Server.Calls;

namespace Clubroom.Server.Tests;

/// <summary>Calls that no screen would send.</summary>
public sealed class FalseCallTests : GameTests
{
    private static readonly int[] Numbers = [-1, 0, 1, 2, 5, 101, 999_999, int.MinValue, int.MaxValue];

    /// <summary>What a rule refuses is a warning; an error is a rule that fell over.</summary>
    [Fact]
    public async Task Whatever_a_call_says_the_server_keeps_its_feet()
    {
        var (client, random, broken) = (await Come(PlayerSeed.Plenty), new Random(7), new SortedDictionary<string, string>());
        for (var round = 0; round < 4; round++)
        {
            foreach (var type in Endpoint.All.Keys.Where(type => type != typeof(AssetInfoGet) && !type.Name.Contains("Login") && !type.Name.Contains("AccountDelete")))
            {
                dynamic request = Activator.CreateInstance(type)!;
                request = request.Path(Any(random), Any(random), Any(random));
                if (type.GetMethods().FirstOrDefault(method => method.Name == "Body" && method.GetParameters() is [_]) is { } body)
                    request = body.Invoke((object)request, new[] { Make(body.GetParameters()[0].ParameterType, random) })!;
                var answer = Encoding.UTF8.GetString(await client.Ask((RequestParameterBase)request));
                if (answer.Contains("\"severity\":\"ERROR\""))
                    broken.TryAdd(type.Name, answer[answer.IndexOf("\"message\"", StringComparison.Ordinal)..][..Math.Min(700, answer.Length - answer.IndexOf("\"message\"", StringComparison.Ordinal))]);
            }
        }
        Assert.True(broken.Count == 0, string.Join('\n', broken.Select(call => $"{call.Key}: {call.Value}")));
    }

    private static int Any(Random random) => Numbers[random.Next(Numbers.Length)];

    private static object? Make(Type type, Random random)
    {
        if (type == typeof(int))
            return Any(random);
        if (type == typeof(bool))
            return random.Next(2) == 0;
        if (type == typeof(string))
            return new[] { "", "a", "ミオ", new string('長', 500), "\0{0}%s" }[random.Next(5)];
        if (type.IsArray)
        {
            var array = Array.CreateInstance(type.GetElementType()!, random.Next(7));
            for (var i = 0; i < array.Length; i++)
                array.SetValue(Make(type.GetElementType()!, random), i);
            return array;
        }
        if (type.IsValueType || type.GetConstructor([]) is null)
            return type.IsValueType ? Activator.CreateInstance(type) : null;
        var made = Activator.CreateInstance(type)!;
        foreach (var field in type.GetFields(BindingFlags.Public | BindingFlags.Instance))
            field.SetValue(made, Make(field.FieldType, random));
        return made;
    }
}
