/*
 * Plays the game in this process on a temporary data folder and compares the notes granted with
 * those the store has sold. Each round sets new trouble, starts a purchase and runs frames until
 * its callback comes or patience ends; in the latter case the game is calmed, rebooted and brought
 * home. A last calm restart precedes the count. The game moves on only through RunFrame, so each
 * wait here is a loop around it.
 */
using Clubroom.Client.Net;
using Clubroom.Client.Payment;
using Clubroom.Desktop;
using Clubroom.Desktop.Store;
using Clubroom.Engine.Objects;
using Clubroom.Protocol.Api;
using Clubroom.Protocol.Masters;
using Clubroom.Server;
using MasterModel;
using RvAppBase;

namespace Clubroom.Walks;

/// <summary>
/// Buys notes again and again while store, network, files and player make trouble at random. In the end every note that was
/// paid for must be there, and not one more.
/// </summary>
internal static class Trade
{
    /// <summary>
    /// Frames that a patient player waits for one purchase: 300 are five seconds of game time.
    /// </summary>
    private const int MostOpen = 300;

    /// <summary>Frames after which a player who is still not home never will be.</summary>
    private const int MostOnTheWay = 20_000;

    /// <returns>How many things went wrong.</returns>
    public static int Test(int purchases, int seed)
    {
        // Products, trouble and patience all draw from this one generator, so an added or removed
        // draw changes what a seed plays.
        var random = new Random(seed);
        var data = Directory.CreateTempSubdirectory("clubroom-trade-").FullName;
        Log.Written += (_, text, error) =>
        {
            if (text.StartsWith("A routine failed") || text.StartsWith("The server failed"))
                Console.WriteLine($"{text}\n{error}");
        };
        Game.Start(new() { DataFolder = data, ContentFolder = WalkRun.ContentFolder, Content = SceneDefine.ContentId.Mypage, Newcomers = PlayerSeed.Returning });
        GoHome();
        // Notes owned at the start are subtracted later, so that only granted ones count.
        var (before, restarts) = (CountNotes(), 0);
        var products = MasterUtil.GetTable<MstPaymentProducts>();
        for (var bought = 0; bought < purchases; bought++)
        {
            MakeTrouble(random, data);
            var isOver = false;
            PaymentManager.Purchase(new PurchaseEntryNativeModel(products[random.Next(products.Length)].productId!, _ => isOver = true));
            // One time in ten the player leaves for the title while the purchase may still be
            // open.
            if (random.Next(10) == 0)
                ControllerBase.ChangeScene(R.Scenes.Title);
            // One player in eight gives up after 1 to 11 frames.
            var patience = random.Next(8) == 0 ? random.Next(1, 12) : MostOpen;
            while (!isOver && patience-- > 0)
                RunFrame();
            if (isOver)
                continue;
            // The player has left in the middle, or an error has: the game begins anew.
            restarts++;
            // Calm comes first, so that the set faults don't follow the game on its way home.
            Calm();
            ControllerBase.ReBoot();
            GoHome();
        }
        Calm();
        ControllerBase.ReBoot();
        GoHome();

        var sold = Game.Store!.Sold;
        // A product lists its notes as numbers between commas, which are added up: "60,5" would
        // count as 65.
        var paidFor = sold.Sum(purchase => MasterUtil.GetFirst<MstPaymentProducts>(product => product.productId == purchase.Product).optionParam1!.Split(',').Sum(int.Parse));
        var (granted, open) = (CountNotes() - before, sold.Count(purchase => !purchase.IsConfirmed));
        // Equal sums alone would also pass if nothing were sold, so more than a quarter must be:
        // of 100 purchases at least 26.
        var isFine = granted == paidFor && open == 0 && sold.Count > purchases / 4;
        Console.WriteLine($"{sold.Count} of {purchases} purchases were paid for, with {restarts} restarts: {paidFor} notes bought, {granted} granted, {open} purchases left open (seed {seed})");
        Console.WriteLine($"{(isFine ? 1 : 0)} passed, {(isFine ? 0 : 1)} failed");
        Directory.Delete(data, recursive: true);
        return isFine ? 0 : 1;
    }

    /// <summary>
    /// Starts from calm, so trouble never piles up over rounds; several kinds may still meet in
    /// one.
    /// </summary>
    private static void MakeTrouble(Random random, string data)
    {
        Calm();
        Game.Store!.Answer = random.Next(5) > 0;
        Game.Store.Fault = random.Next(3) == 0 ? (StoreFault)random.Next(4) : StoreFault.None;
        Game.Server!.Conditions.LostAnswers = random.Next(4) == 0 ? random.Next(1, 6) : 0;
        if (random.Next(10) == 0)
            Game.Server.Conditions.Fault = new() { status = ApiStatus.Error, severity = ApiErrorModel.Warning, code = RvbExceptionCode.ApiException, message = "trouble" };
        var files = Path.Combine(data, "client", "native");
        if (random.Next(6) == 0 && Directory.Exists(files) && Directory.GetFiles(files, "*", SearchOption.AllDirectories) is [var file, ..])
            File.WriteAllText(file, "damaged");
    }

    private static void Calm()
    {
        (Game.Store!.Answer, Game.Store.Fault) = (true, StoreFault.None);
        (Game.Server!.Conditions.LostAnswers, Game.Server.Conditions.Fault) = (0, null);
    }

    /// <summary>
    /// Seeing the home is not enough: calls under way must have ended too. A frame runs before the
    /// first look.
    /// </summary>
    private static void GoHome()
    {
        var frames = 0;
        do
        {
            RunFrame();
            if (++frames > MostOnTheWay)
                throw new InvalidOperationException($"The game doesn't come home; {ApiConnection.GetOpenCount} calls are under way.\n{Sight.Describe()}");
        }
        while (!Sight.Sees("Mypage.ContentRoot") || ApiConnection.GetOpenCount > 0);
    }

    /// <summary>
    /// Asks through the game's own API and waits without a limit, so it is called only before the
    /// first trouble or after Calm.
    /// </summary>
    private static int CountNotes()
    {
        NotesInfoContents? notes = null;
        ControllerBase.Main.Api(new NotesInfoGet(), (answer, _) => notes = answer, onError: null);
        while (notes is null)
            RunFrame();
        return notes.FreeVirtualMoneyNum + notes.PaidVirtualMoneyNum;
    }

    /// <summary>
    /// Game time advances by a sixtieth of a second however long the frame really took, which is
    /// why limits here count frames.
    /// </summary>
    private static void RunFrame()
    {
        GameLoop.Run(1 / 60.0);
        Thread.Sleep(1);
    }
}
