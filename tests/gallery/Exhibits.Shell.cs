/*
 * Lays views over the hub or the boot picture, and shows the inbox with messages that open on a
 * press.
 */
using Kestro.Gallery.Samples;
using Kestro.Ui;

namespace Kestro.Gallery;

static partial class Exhibits
{
    static void OverHub(Stage stage, View view)
    {
        Show(stage, Home, new MainMenuView { Data = Sample.Hub });
        stage.Show(view);
    }

    static void OverHarbour(Stage stage, View view)
    {
        stage.Show(new Backdrop(Sample.Boot.Picture), Transition.None);
        stage.Show(view);
    }

    static void Inbox(Stage stage, InboxViewData data)
    {
        var screen = new InboxView { Data = data };
        // Opening one message closes the others, since IsOpen is worked out again for the whole
        // list; the letter stays as it was.
        screen.OnOpen = id => screen.Update(screen.Data with { Messages = [.. screen.Data.Messages.Select(item => item with { IsOpen = item.Id == id })] });
        Show(stage, Lake, screen);
    }
}
