namespace MasterModel;

/// <summary>What the payment module reads of a store's product.</summary>
public interface IRvbPaymentMaster
{
    int id { get; }
    string? productId { get; }
    byte platformType { get; }
}
