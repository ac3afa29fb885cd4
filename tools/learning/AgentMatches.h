#pragma once

#include "game/ai/PluginAI.h"
#include "game/match/testing/ScriptedMatches.h"
#include "tools/learning/Manner.h"
#include "tools/simulation/MatchShares.h"

namespace Orvanne::Kestrune {

/// Who plays on one side of a match: somebody with a manner of his own, or an agent that knows something.
struct Contestant
{
    /// An id of `content/world/styles.json`.
    std::string Style;
    /// Plays by it.
    std::shared_ptr<const KnowledgeData> Knowledge;
};

/// Tiebreaks between scripted players and agents. Agents can watch the others, and learn from them.
class AgentMatches
{
public:
    AgentMatches()
    {
        _subscriptions.push_back(Judge::MatchStarting.Add([this](const MatchStartingEventArgs& args) {
            Prepare(*args.BottomCharacter, PlayerCourtSides::BottomPlayer);
            Prepare(*args.TopCharacter, PlayerCourtSides::TopPlayer);
        }));
        _subscriptions.push_back(CharacterGameBehaviour::HitBall_E.Add([this](HitBallEventArgs& args) {
            PlayerCourtSides other = Invert(args.ShotFromSide);
            Manners[IsTop(args.ShotFromSide)].AddShot(args, Grid::JDG()->IsSecondServeNow());
            Manners[IsTop(other)].AddPlace(Grid::JDG()->GetPlayer(other)->Position(), other);
        }));
        _subscriptions.push_back(Judge::NewServeStarted.Add([this](const NewServeEventArgs& args) {
            _server = args.ServeSide;
            _isSecondServe = Grid::JDG()->IsSecondServeNow();
        }));
        _subscriptions.push_back(Judge::GoalScored.Add([this](const GoalEventArgs& args) {
            Shares.Add(args, _server, _isSecondServe);
            if (args.GoalOfPlayer != PlayerCourtSides::None) {
                ++Points[IsTop(args.GoalOfPlayer)];
            }
        }));
    }

    /// Bottom first. `lesson`: an agent watches the bottom player and adds to it.
    bool Play(int seed, const Contestant& bottom, const Contestant& top,
              std::shared_ptr<const KnowledgeData>* lesson = nullptr)
    {
        _contestants = {bottom, top};
        _lesson = lesson;
        std::shared_ptr<MatchInfo> match = ScriptedMatches::CreateMatch(seed, Level);
        for (const auto& [profile, contestant] :
             {std::pair(match->PlayerData, bottom), std::pair(match->OpponentData, top)}) {
            constexpr int everythingLearnt = 40;
            profile->Level = everythingLearnt;
            profile->Agent.Style = contestant.Style;
        }
        bool isOver = _matches.Play(match);
        if (lesson) {
            *lesson = std::make_shared<KnowledgeData>(AgentOf(*Grid::JDG()->BottomPlayer()).GetKnowledgeData());
        }
        return isOver;
    }

    /// Of both players' skills, 1 to 10.
    int Level = 7;

    /// Of all matches so far, the bottom player's first.
    std::array<Manner, 2> Manners;
    std::array<int, 2> Points{};
    MatchShares Shares;
    /// In percent.
    float BottomShare() const
    {
        return 100.0f * static_cast<float>(Points[0]) / static_cast<float>(std::max(Points[0] + Points[1], 1));
    }
    void Forget()
    {
        Manners = {};
        Points = {};
        Shares = {};
    }

private:
    static PluginAI& AgentOf(Character& character) { return *character.Object().Get<PluginAI>(); }

    void Prepare(Character& character, PlayerCourtSides side)
    {
        const Contestant& contestant = _contestants[IsTop(side)];
        PluginAI& agent = AgentOf(character);
        bool isPupil = !contestant.Knowledge && _lesson && IsBottom(side);
        if (contestant.Knowledge) {
            if (!contestant.Knowledge->IsEmpty() && !agent.LoadKnowledge(*contestant.Knowledge)) {
                throw std::runtime_error("The agent refuses what it has learned");
            }
            agent.SetIsPlayingByKnowledge(true);
        } else if (isPupil && *_lesson) {
            agent.LoadKnowledge(**_lesson);
        }
        character.SetCommander(CommanderTypes::PluginAI);
        if (isPupil) {
            agent.SetAgentRole(PluginAI::AgentRole::Learning); // from the scripted player
        }
    }

    ScriptedMatches _matches;
    std::array<Contestant, 2> _contestants;
    std::shared_ptr<const KnowledgeData>* _lesson = nullptr;
    PlayerCourtSides _server = PlayerCourtSides::None;
    bool _isSecondServe = false;
    std::vector<Subscription> _subscriptions;
};

} // namespace Orvanne::Kestrune
