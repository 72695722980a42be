using Kestro.Core;
using Kestro.Server.Requests;

namespace Kestro.Server.Player;

/// <summary>Experience beside that of catches.</summary>
[Microservice("PlayerMicroService")]
sealed class ExperienceRoutes(Call call)
{
    /// <summary>For the levels that gear has gained since this was asked last.</summary>
    public BackendResponse<ProgressionSystemResponseDto> AddXpOnUpgradeGear()
    {
        var due = call.Player.Get<ExperienceDue>();
        var answer = Rewards.AddXp(call, due.ForUpgrades);
        due.ForUpgrades = 0;
        return answer;
    }

    /// <summary>A quest pays its experience when its reward is claimed, so nothing is due here.</summary>
    public BackendResponse<ProgressionSystemResponseDto> AddXpOnCompleteQuests() => Rewards.AddXp(call, 0);

    [DevelopersOnly]
    public BackendResponse<ProgressionSystemResponseDto> AddXp(int amount) => Rewards.AddXp(call, amount);

    [DevelopersOnly]
    public BackendResponse<ProgressionSystemResponseDto> AddRandomXp() => Rewards.AddXp(call, call.Random.Next(10, 200));

    [DevelopersOnly]
    public BackendResponse<ProgressionSystemResponseDto> ResetXpAndLevel() => ChangeLevel(1, 0);

    [DevelopersOnly]
    public BackendResponse<ProgressionSystemResponseDto> ChangeLevel(int newLevel, int levelXp)
    {
        var player = call.Rules();
        if (newLevel < 1 || newLevel > player.PlayerLevelProgression.Progression.Length || levelXp < 0)
            throw new BackendException("There is no such level", ResponseStatusType.Bad_Request);
        player.ChangeLevel(newLevel);
        player.ChangeXp(levelXp);
        return Rewards.AddXp(call, 0);
    }
}

/// <summary>Experience that was earned and not asked for yet.</summary>
sealed class ExperienceDue
{
    public int ForUpgrades;
}
