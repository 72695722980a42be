/*
 * Checks that letters reach a game that is already running. The tutorial module put in here
 * answers true for every section but Finish; the test then reports that one as finished by an
 * event, and finally lets the server write a letter for the same player.
 */
using Autofac;
using Kestro.Backend.Protocol;
using Kestro.Core;
using Kestro.Runtime.Account;
using Kestro.Runtime.Tutorial;
using Kestro.Server.Player;
using Xunit;

namespace Kestro.Tests.App;

public sealed class InboxTests : AppTest
{
    protected override void Replace(ContainerBuilder builder) =>
        builder.RegisterInstance(new FtueGeneralModule(section => section != TutorialScript.Finish, _ => false));

    /// <summary>Not only from the next start on.</summary>
    [Fact]
    public void Who_has_just_finished_the_lessons_gets_letters_while_he_plays()
    {
        Begin();
        var inbox = Get<InboxController>();
        Assert.Empty(inbox.InboxMessages);
        Get<IEventSystem>().Dispatch(EventType.TutorialSectionFinished, new TutorialEventData { SectionName = TutorialScript.Finish });
        StepUntil(() => inbox.InboxMessages.Count == 1);
        Finish(() => Server.Perform(Get<LiveOpsContext>().PlayerId,
            call => new Letters(call).Send(new() { Id = "news", Title = "News", Message = "You have caught them all" })));
        // One letter was there before "News" was sent, so its arrival makes two.
        StepUntil(() => inbox.InboxMessages.Count == 2, seconds: 1);
    }
}
