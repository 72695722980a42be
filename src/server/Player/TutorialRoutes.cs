using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>Which sections of the tutorial a player has finished.</summary>
[Microservice("PlayerMicroService")]
sealed class TutorialRoutes(Call call)
{
    const int MostTexts = 100, LongestText = 4000;

    public BackendResponse<List<TutorialStateDto>> GetPlayerTutorialState() => Tutorial.SectionsOf(call);

    /// <summary>The end of the whole tutorial has its reward, once.</summary>
    public BackendResponse<CompletePlayerTutorialResponse> CompletePlayerTutorialStatus(List<string> completedSections)
    {
        var done = Tutorial.SectionsOf(call);
        bool wasFinished = Tutorial.IsFinished(call);
        foreach (string section in completedSections.Intersect(Tutorial.All(call)).Except(done.Select(section => section.Section)).ToList())
            done.Add(new() { Section = section, CompletedAt = call.Now.Ticks });
        if (wasFinished || !Tutorial.IsFinished(call)) return new CompletePlayerTutorialResponse();
        var reward = call.Config<GlobalConfigsDto>("GlobalConfigs").FTUESystem.FTUEFinishRewards;
        Rewards.Give(call, reward);
        Rewards.AddXp(call, reward.XP);
        return new CompletePlayerTutorialResponse { PlayerWasModified = true, PlayerDataDto = call.Rules().ToDto() };
    }

    /// <summary>Lessons that are to be repeated. Only a developer can undo the end of the tutorial, and get its presents again.</summary>
    public void UncompletePlayerTutorialStatus(List<string> uncompletedSections)
    {
        bool mayUndoTheEnd = call.IsDeveloper;
        Tutorial.SectionsOf(call).RemoveAll(section => uncompletedSections.Contains(section.Section) && (mayUndoTheEnd || section.Section != TutorialScript.Finish));
    }

    /// <summary>A lesson's task pays once. Whoever asks again, after a power cut, hears that nothing has changed.</summary>
    public BackendResponse<CompleteTutorialQuestResponse> CompleteTutorialQuest(string questId)
    {
        var reward = call.Content.TaskRewards.FirstOrDefault(task => task.Id == questId) ?? throw new BackendException($"There is no task {questId}", ResponseStatusType.Not_Found);
        var paid = call.Player.Get<PresentsTaken>().Ids;
        if (paid.Contains(questId)) return new CompleteTutorialQuestResponse { RewardDto = { Id = questId }, NewEntitiesListDto = Badges.Of(call.Player) };
        paid.Add(questId);
        Rewards.Give(call, reward.ToReward());
        var progress = Rewards.AddXp(call, reward.Xp);
        return new CompleteTutorialQuestResponse
        {
            RewardDto = reward, PlayerWasModified = true, PlayerDataDto = call.Rules().ToDto(), NewEntitiesListDto = Badges.Of(call.Player),
            ProgressionSystemResponseDto = progress,
        };
    }

    /// <summary>Small notes that the tutorial keeps for itself.</summary>
    public void UpdateFtueQuestStatus(string key, string value)
    {
        var notes = call.Player.Get<TutorialNotes>().Texts;
        if (key.Length + value.Length > LongestText || notes.Count >= MostTexts && !notes.ContainsKey(key))
            throw new BackendException("There is no room for this", ResponseStatusType.Bad_Request);
        notes[key] = value;
    }

    public Dictionary<string, string> GetFtueQuestStatus() => call.Player.Get<TutorialNotes>().Texts;
}

/// <summary>The tutorial as the server knows it.</summary>
static class Tutorial
{
    public static IEnumerable<string> All(Call call) =>
        call.Config<TutorialSystemDto>("TutorialSystem_0.3").Sections.Select(section => section.Name).Append(TutorialScript.Finish).Distinct();

    public static bool IsFinished(Call call) => SectionsOf(call).Exists(section => section.Section == TutorialScript.Finish);

    public static List<TutorialStateDto> SectionsOf(Call call)
    {
        var progress = call.Player.Get<TutorialProgress>();
        if (!progress.HasLessons)
            (progress.HasLessons, progress.Sections) = (true, [.. All(call).Select(section => new TutorialStateDto { Section = section, CompletedAt = call.Now.Ticks })]);
        return progress.Sections;
    }
}

/// <summary>What a player has finished of the lessons.</summary>
public sealed class TutorialProgress
{
    public List<TutorialStateDto> Sections = [];
    /// <summary>Has begun with the lessons. Who was here before there were any counts as through all of them.</summary>
    public bool HasLessons;
}

sealed class TutorialNotes
{
    public Dictionary<string, string> Texts = [];
}
