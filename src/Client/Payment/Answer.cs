using System.Collections;

namespace Clubroom.Client.Payment;

/// <summary>A call to the game server that a routine waits for, whatever scene the player goes to meanwhile, until the game begins anew.</summary>
internal sealed class Answer<T> : IEnumerator where T : class
{
    private readonly int _beginnings = ControllerBase.Beginnings;
    private bool _isHere;

    /// <param name="handlesErrors">A refusal ends the wait; all other errors lead to the error screen, and no answer comes.</param>
    public Answer(IRequest<ResponseSchema<T>> request, bool handlesErrors) => ControllerBase.Main.Api(
        request,
        () => _beginnings == ControllerBase.Beginnings,
        (contents, _) => (Contents, _isHere) = (contents, true),
        handlesErrors ? _ => _isHere = true : null);

    /// <summary>Nothing if the server has refused.</summary>
    public T? Contents { get; private set; }

    object? IEnumerator.Current => null;

    bool IEnumerator.MoveNext() => !_isHere;

    void IEnumerator.Reset() => throw new NotSupportedException();
}
