#pragma once

#include "engine/runtime/CurrentService.h"
#include "game/terms/TutorialStepId.h"

#include <optional>
#include <string_view>
#include <vector>

namespace Orvanne::Kestrune {

class PlayerData;
struct HintData;

/// Who leads the player through a step of the tutorial. Nobody does: hints that end in one wait until somebody can.
class IHintSteps : public CurrentService<IHintSteps>
{
public:
    virtual ~IHintSteps() = default;
    virtual bool CanOpen(TutorialStepId step) const { return false; }
    virtual void Open(TutorialStepId step) {}
};

/// Now and then, after a match or when the player comes, the game suggests something: a training after a defeat, a
/// challenge, the season pass. Each rule waits for some matches and for a while before it speaks again, and the one
/// that spoke last has the last turn. The server keeps their state for the player.
class HintRules
{
public:
    /// How the player's last match ended; none for who has just come.
    struct LastMatch
    {
        bool IsTraining = false;
        bool IsWon = false;
    };

    /// At most one rule speaks. False when none has anything to say.
    static bool CheckHintsAndOffers(std::optional<LastMatch> match);
    /// Before all others, once he has played in the league: nobody has told him yet what else there is.
    static bool SuggestFirstChallenge();

    /// The player has had enough of it: "SeasonPass". For good.
    static void DontDisplayAgain(std::string_view id);
    /// How often a rule has led to that step.
    static int TimesSuggested(TutorialStepId step);

    // For developers.

    /// This season's pass can be offered for less once more.
    static void ForgetSeasonPromotion();
    /// Each rule by its id, and what it says, whether it is time for it or not. Nobody has to remember that.
    static std::vector<const char*> All();
    static void Suggest(std::string_view id);
};

} // namespace Orvanne::Kestrune
