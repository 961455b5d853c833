using System.Text;
using System.Text.Json;
using Clubroom.Engine.Files;

namespace Clubroom.Client.Payment;

// The file of open payments, which tells after a crash what a payment was for. The receipts say so too, if it is lost.
public sealed partial class BillingSystem
{
    public static PaymentInfoLocalFileModel? ReadLocalFile() => _ReadLocalFile();

    public static void DeleteLocalFile()
    {
        if (SecureFileStore.Exists(_GetFilePath()))
            SecureFileStore.Delete(_GetFilePath());
    }

    private static string _GetFilePath() => $"{AppFolders.Data}/native/{ProjectSetting.GetEnvName}/payment_info";

    /// <summary>Nothing if there is no file that can be read.</summary>
    private static PaymentInfoLocalFileModel? _ReadLocalFile()
    {
        using var file = new SecureFileStore();
        if (!file.Open(_GetFilePath(), SecureFileStore.OpenMode.Read, isEncrypted: false))
            return null;
        try
        {
            return ApiJson.Read<PaymentInfoLocalFileModel>(Encoding.UTF8.GetBytes(file.ReadString()));
        }
        catch (Exception e) when (e is JsonException or IOException or FormatException)
        {
            Log.Warning($"The file of open payments can't be read and is kept aside: {e.Message}");
            file.Dispose();
            var path = SecureFileStore.DiskPath(_GetFilePath());
            File.Move(path, path + ".damaged", overwrite: true);
            return null;
        }
    }

    /// <summary>Notes what a payment is for, in place of an earlier payment for the same product; false if that can't be kept.</summary>
    private static bool _SavePaymentInfo(string paymentId, string productId) => Write(
        [.. Others(productId), new() { PaymentId = paymentId, ProductId = productId }]);

    private static void _DeletePaymentInfo(string? productId)
    {
        if (productId is not null)
            Write([.. Others(productId)]);
    }

    private static PaymentInfoLocalModel? _ReadPaymentInfoByPaymentId(string paymentId) =>
        paymentId == "" ? null : _ReadLocalFile()?.PaymentInfoList.Find(payment => payment.PaymentId == paymentId);

    private static IEnumerable<PaymentInfoLocalModel> Others(string productId) =>
        _ReadLocalFile()?.PaymentInfoList.Where(payment => payment.ProductId != productId) ?? [];

    private static bool Write(List<PaymentInfoLocalModel> payments)
    {
        using var file = new SecureFileStore();
        if (!file.Open(_GetFilePath(), SecureFileStore.OpenMode.Write, isEncrypted: false))
            return false;
        file.WriteString(Encoding.UTF8.GetString(ApiJson.Write(new PaymentInfoLocalFileModel { PaymentInfoList = payments })));
        return file.Close();
    }
}

public sealed class PaymentInfoLocalFileModel
{
    public List<PaymentInfoLocalModel> PaymentInfoList = [];
}

public sealed class PaymentInfoLocalModel
{
    public string PaymentId = "", ProductId = "";
}
