using Clubroom.Engine.Files;
using Clubroom.Protocol.Api;
using Clubroom.Server;

namespace Clubroom.Desktop.Store;

/// <summary>Remembers every purchase for ever, in one file. The game and its server read it at once, from threads of their own.</summary>
internal sealed class StoreLedger(string file) : IStoreLedger
{
    private readonly Lock _books = new();
    private PaidPurchase[]? _purchases;
    private LostFileException? _loss;

    public IReadOnlyList<PaidPurchase> Read()
    {
        lock (_books)
            return _purchases ??= Open();
    }

    /// <summary>Notes a purchase; only then it is one.</summary>
    public void Add(PaidPurchase purchase)
    {
        lock (_books)
        {
            Write([.. Read(), purchase]);
            // The copy of the file has to know of it as well.
            Write(_purchases!);
        }
    }

    public void Confirm(string transaction)
    {
        lock (_books)
        {
            if (Read().Any(purchase => purchase.Transaction == transaction && !purchase.IsConfirmed))
                Write([.. Read().Select(purchase => purchase.Transaction == transaction ? purchase with { IsConfirmed = true } : purchase)]);
        }
    }

    /// <summary>Without its books the store stays closed until the next start: an empty one would deny what was paid.</summary>
    private PaidPurchase[] Open()
    {
        if (_loss is not null)
            throw _loss;
        try
        {
            return SealedFile.Read(file, content => ApiJson.Read<PaidPurchase[]>(content)) ?? [];
        }
        catch (LostFileException loss)
        {
            _loss = loss;
            throw;
        }
    }

    private void Write(PaidPurchase[] purchases)
    {
        SealedFile.Write(file, ApiJson.Write(purchases));
        _purchases = purchases;
    }
}
