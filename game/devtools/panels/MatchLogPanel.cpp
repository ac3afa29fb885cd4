#include "game/ai/PluginAI.h"
#include "game/core/Grid.h"
#include "game/devtools/DeveloperPanel.h"
#include "game/match/animation/AnimatedMovementSystem.h"
#include "game/match/ball/Ball.h"
#include "game/match/ball/BallMotion.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/GameplayDifficultyTunningController.h"
#include "game/match/rules/Judge.h"

namespace Orvanne::Kestrune {
namespace {

enum class Topic
{
    Movement,
    Recovery,
    Agents,
    Ball,
    Help,
    Match
};

/// What the match thinks. Pinned, it can be read while one plays.
class MatchLogPanel final : public DeveloperPanel
{
    void List(PanelRows& rows) override
    {
        rows.Choice("About", _topic);
        const Judge* judge = Grid::JDG();
        if (!judge || !judge->BottomPlayer() || !judge->TopPlayer()) {
            rows.Lines("There is no match.");
            return;
        }
        const Ball* ball = Grid::BM() ? Grid::BM()->CurrentBall() : nullptr;
        switch (_topic) {
        case Topic::Ball:
            rows.Lines(ball ? ball->GetLog() : "There is no ball.");
            break;
        case Topic::Help:
            rows.Lines(judge->GameplayDifficultytunningController().GetLog());
            break;
        case Topic::Match:
            rows.Lines(judge->GetJudgeStateLog());
            break;
        default:
            rows.Lines("OPPONENT\n" + TextOf(*judge->TopPlayer()));
            rows.Lines("PLAYER\n" + TextOf(*judge->BottomPlayer()));
            break;
        }
    }

    std::string TextOf(const Character& character) const
    {
        const AnimatedMovementSystem& movement = character.AnimatedMovementSystem();
        auto* agent = dynamic_cast<const PluginAI*>(character.GetCharacterCommander(CommanderTypes::PluginAI));
        switch (_topic) {
        case Topic::Movement:
            return movement.GetMotionTimingInfo() + "\n" + movement.GetMotionSpeedInfo();
        case Topic::Recovery:
            return movement.GetRecoveryLog();
        default:
            return agent ? agent->Agent().Stats().GetAgentMessage() : "";
        }
    }

    Topic _topic = Topic::Movement;
};

const DeveloperPanelType<MatchLogPanel> panelType("Match", "What happens");

} // namespace
} // namespace Orvanne::Kestrune
