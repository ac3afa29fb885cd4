/*
 * Shows the inner state of the running match, one topic at a time. List needs a judge and both
 * characters, and without them it stops after the general switches. Topics about the whole match
 * are read from the judge, the ball or a controller; those about the characters go through
 * ListPlayers, which asks TextOf for each of the two. The chosen _topic is thus looked at twice,
 * first for which rows to write and then for what to say about a character.
 */
#include "engine/input/TextInput.h"
#include "game/ai/PluginAI.h"
#include "game/core/Grid.h"
#include "game/devtools/CharacterTags.h"
#include "game/devtools/DeveloperOverlay.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/animation/CharacterIKController.h"
#include "game/match/animation/HeadIKController.h"
#include "game/match/animation/MovementStatePlayer.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/ball/BallPhysicsDiagnostics.h"
#include "game/match/characters/Character.h"
#include "game/match/characters/CharacterGameBehaviour.h"
#include "game/match/characters/ShotCircle.h"
#include "game/match/input/Court.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/Judge.h"
#include "game/match/rules/MatchStatisticsData.h"
#include "game/pvp/NetplayClient.h"
#include "game/replay/CameraAnimationController.h"
#include "game/replay/MatchHighlightController.h"

namespace Orvanne::Kestrune {
namespace {

// Movement, Plans and Agents have no case in List and fall to its default, which lists both
// characters. A new topic without a case of its own does the same, and TextOf then answers with
// the agent's message.
enum class Topic
{
    Movement,
    Plans,
    Animations,
    Recovery,
    Agents,
    Ball,
    Help,
    Highlights,
    Shots,
    Swipe,
    Network,
    Match
};

/// What the match thinks. Pinned, it can be read while one plays.
class MatchLogPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        rows.Switch("Beside players and ball", CharacterTags::IsShown(), CharacterTags::SetIsShown);
        rows.Switch("Pinned, only between the points", DeveloperOverlay::IsOnlyBetweenPoints());
        rows.Choice("About", _topic);
        const Judge* judge = Grid::JDG();
        // Everything below dereferences both characters without asking again, so a match still
        // lacking one counts as no match.
        if (!judge || !judge->BottomPlayer() || !judge->TopPlayer()) {
            rows.Lines("There is no match.");
            return;
        }
        // Either the ball manager or its ball may be missing, so the pointer can be null even
        // during a match.
        const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
        switch (_topic) {
        case Topic::Ball:
            rows.Lines(ball ? ball->GetLog() : "There is no ball.");
            rows.Value("Radius of the shot circle",
                       judge->BottomPlayer()->GameBehaviour().ShotCircle().ShotCircleRadius());
            ListAims(rows);
            break;
        case Topic::Help:
            rows.Lines(judge->GameplayDifficultytunningController().GetLog());
            break;
        // The braces give the reference a scope of its own; otherwise the later cases would jump
        // past its initialization, which C++ forbids.
        case Topic::Recovery: {
            const GameplayDifficultyTunningController& help = judge->GameplayDifficultytunningController();
            ListPlayers(rows, *judge);
            rows.Value("The player ran back too far to the side", help.IsBottomCharacterFaultRecovery());
            rows.Value("The opponent did", help.IsTopCharacterFaultRecovery());
            break;
        }
        case Topic::Animations: {
            ListPlayers(rows, *judge);
            // Returns by value, so the statistics combined below are copies and the players' own
            // counts stay as they are.
            auto played = [](const Character& character) {
                return character.AnimatedMovementSystem().StatePlayer().AnimationStatistics;
            };
            if (rows.Button("Copy how often both have played each")) {
                TextInput::SetClipboard(AnimatedMotionStatistics::CombineMatchStatistics(played(*judge->BottomPlayer()),
                                                                                         played(*judge->TopPlayer())));
            }
            break;
        }
        case Topic::Highlights:
            ListHighlights(rows, *judge);
            break;
        case Topic::Shots:
            ListShots(rows);
            break;
        case Topic::Swipe:
            // Nobody may have touched the court yet, and then there is no touch to ask for its
            // log.
            rows.Lines(Court::Instance()->LastTouch() ? Court::Instance()->LastTouch()->GetLog()
                                                      : "Nobody has touched the court.");
            break;
        case Topic::Network:
            ListNetwork(rows);
            break;
        case Topic::Match:
            rows.Lines(judge->GetJudgeStateLog());
            break;
        // For Movement, Plans and Agents, which differ only in the text that TextOf gives.
        default:
            ListPlayers(rows, *judge);
            break;
        }
    }

    void ListPlayers(PanelRows& rows, const Judge& judge) const
    {
        // Heading and text are joined before Markup, so both pass through it together.
        rows.Lines(Markup("OPPONENT\n" + TextOf(*judge.TopPlayer())));
        rows.Lines(Markup("PLAYER\n" + TextOf(*judge.BottomPlayer())));
    }

    /// Of the last shot.
    static void ListAims(PanelRows& rows)
    {
        const BallPhysicsDiagnostics& shot = BallPhysicsDiagnostics::Instance();
        auto show = [&rows](const char* name, const std::optional<Vector3>& place) {
            // A place that isn't set gets no row, so a shot without a fallback shows no "Aimed at
            // instead". Of a set one, x and z are shown and y is left out.
            place ? rows.Value(name, Format("{0:0.00}, {1:0.00}", place->x, place->z)) : void();
        };
        show("Aimed at", shot.OriginalShotPosition);
        show("Aimed at instead", shot.FallbackShotPosition);
        show("Lands at", shot.ActualShotPosition);
    }

    /// From close by, between the points.
    static void ListShots(PanelRows& rows)
    {
        // Without a current controller the topic stays empty.
        if (auto* shots = CameraAnimationController::Current()) {
            rows.Choice("Always the same one", shots->CustomAnimationType);
            rows.Lines(shots->GetLog());
        }
    }

    /// Of a match between two devices.
    static void ListNetwork(PanelRows& rows)
    {
        // These switches belong to the class and not to a client, so they are listed even in a
        // match that has none.
        NetplayClient::Switches& switches = NetplayClient::Developer();
        rows.Switch("The player's balls don't wait for the opponent", switches.NoUseTrajSlower);
        rows.Switch("The opponent's don't make up for lost time", switches.NoUseTrajFaster);
        if (const NetplayClient* client = Grid::NCL()) {
            // The way is given in seconds: 0.08 becomes 80.
            rows.Value("Milliseconds to him", client->WayToOpponent() * 1000.0f);
            rows.Lines(client->Log());
        }
    }

    static void ListHighlights(PanelRows& rows, const Judge& judge)
    {
        // One row per serve, with the score worked out anew at every listing instead of being
        // kept.
        for (const auto& serve : judge.MatchStatistics()->ServesStatistics) {
            rows.Value(Format("{0} for {1}", serve->GoalReason, serve->GoalOfSide),
                       MatchHighlightController::CalculateServeScore(*serve));
        }
    }

    std::string TextOf(const Character& character) const
    {
        const AnimatedMovementSystem& movement = character.AnimatedMovementSystem();
        // Null when the character has no such commander; of the topics here, only the default asks
        // for the agent.
        auto* agent = dynamic_cast<const PluginAI*>(character.GetCharacterCommander(CommanderTypes::PluginAI));
        switch (_topic) {
        case Topic::Movement:
            return movement.GetMotionTimingInfo() + "\n" + movement.GetMotionSpeedInfo();
        case Topic::Plans:
            return movement.GetMotionInfo() + "\n" + movement.GetTransitionInfo() + "\n" + movement.GetAnimatorInfo() +
                   "\n" + movement.CharacterIK().GetIKLog() + movement.CharacterHeadIK().GetLog();
        case Topic::Animations:
            return movement.StatePlayer().AnimationStatistics.GetStatistics();
        case Topic::Recovery:
            return movement.GetRecoveryLog();
        default:
            // Reached for Agents, as the other topics that list players have their cases above. A
            // character without an agent gives an empty text, and just the heading is left.
            return agent ? agent->Agent().Stats().GetAgentMessage() : "";
        }
    }

    Topic _topic = Topic::Movement;
};

const DeveloperPanelType<MatchLogPanel> matchLogPanelType("Match", "What happens");

} // namespace
} // namespace Orvanne::Kestrune
