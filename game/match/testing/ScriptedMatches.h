#pragma once

#include "engine/runtime/Loop.h"
#include "engine/runtime/Time.h"
#include "game/ai/ScriptedPlayer.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/match/MatchFingerprint.h"
#include "game/match/MatchWorld.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharactersManager.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/replay/GameRecorder.h"
#include "game/replay/ReplayMatch.h"

namespace Orvanne::Kestrune {

/// Plays whole matches between two scripted players without a picture, one after the other in one world, as the game
/// does.
class ScriptedMatches
{
public:
    ScriptedMatches()
    {
        IMatchSession::SetCurrent(std::make_shared<Simulation>());
        MatchWorld::Create();
        _fingerprint = Grid::JDG()->Object().Add<MatchFingerprint>();
        _players = CharactersManager::Assembling_E.Add(
            [](SceneObject& character, PlayerCourtSides) { character.Add<ScriptedPlayer>(); });
        _command = Judge::MatchStarting.Add(
            [](const MatchStartingEventArgs& args) { args.TopCharacter->SetCommander(CommanderTypes::PluginAI); });
        _serves = Judge::NewServeStarted.Add([this](const NewServeEventArgs&) { _stepsOfPoint = 0; });
    }

    /// One tiebreak between equals. Levels go from 1 to 10; those of 7 play like professionals.
    static std::shared_ptr<MatchInfo> CreateMatch(int seed, int level = 7)
    {
        auto match = std::make_shared<MatchInfo>();
        match->Type = MatchTypes::Server;
        match->RngSeed = seed;
        match->PlayerData = CreatePlayer("Bottom", level);
        match->OpponentData = CreatePlayer("Top", level);
        return match;
    }

    static std::shared_ptr<PlayerData> CreatePlayer(const char* name, int level)
    {
        auto player = std::make_shared<PlayerData>();
        player->Name = name;
        for (int skill = 0; skill < SkillCount; ++skill) {
            player->Skills.GetCard(static_cast<SkillPointType>(skill)).Level = level;
        }
        player->RecalculateSkills();
        return player;
    }

    /// To its end; false when a point went on for ever.
    bool Play(std::shared_ptr<MatchInfo> match)
    {
        MatchWorld::Play(std::move(match));
        return GoOnToEnd();
    }

    /// The same once more, from its recording. Nobody helps: what differs must show.
    bool Replay(std::shared_ptr<Record> record)
    {
        Grid::GMR()->UseActionReplayCorrection = false;
        ReplayMatch::Start(std::move(record));
        return GoOnToEnd();
    }

    /// Of the last match.
    uint64_t Fingerprint() const { return _fingerprint->Value(); }

private:
    bool GoOnToEnd()
    {
        constexpr int forEver = 50 * 600;
        _stepsOfPoint = 0;
        Judge& judge = *Grid::JDG();
        while (judge.IsMatchPlaying() && ++_stepsOfPoint < forEver) {
            Loop::Frame(Time::FixedDeltaTime());
        }
        if (judge.IsMatchPlaying()) {
            judge.InterruptAndEndMatch(false, false);
            return false;
        }
        return true;
    }

    struct Simulation final : IMatchSession
    {
        bool IsSimulation() const override { return true; }
    };

    Ref<MatchFingerprint> _fingerprint;
    Subscription _players;
    Subscription _command;
    Subscription _serves;
    int _stepsOfPoint = 0;
};

} // namespace Orvanne::Kestrune
