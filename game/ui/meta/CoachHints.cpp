/*
 * Opens hints of the coach, either as steps of the tutorial or as a message with yes and no.
 * CoachHints asks the tutorial manager first; if that doesn't open the step, the table in Find
 * supplies the text, the window and the thing to touch there. The player's reply arrives in
 * Answer, which may switch the hint off and, after a yes, opens the window and puts the spotlight
 * on its target.
 */
#include "game/ui/meta/CoachHints.h"

#include "engine/ui/text/Markup.h"
#include "game/data/tables/GameConfig.h"
#include "game/data/tables/GameData.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/HintCommands.h"
#include "game/tutorial/TutorialManager.h"
#include "game/ui/framework/Spotlight.h"
#include "game/ui/framework/UIManager.h"
#include "game/ui/meta/MessageBox.h"

namespace Orvanne::Kestrune {

namespace {

struct Hint
{
    TutorialStepId Step;
    const char* Window;
    /// What he has to touch there.
    const char* Next;
    /// Keys; what follows begins a new line, unless the one before ends with a space.
    std::vector<const char*> Texts;
};

// Gives null for a step that isn't in the table. The table is static, so the pointer stays valid
// after the call; the callbacks in Open rely on this, since they hold the hint by reference until
// the player answers.
const Hint* Find(TutorialStepId step)
{
    static const Hint hints[] = {
        {TutorialStepId::AdaptivePlayTutorial, "CoachWindow", "Start", {"tutorial.adaptive.playtraining"}},
        {TutorialStepId::AdaptivePlayChallengeCoach, "CoachWindow", "ChallengesTab", {"tutorial.adaptive.playchallenge"}},
        {TutorialStepId::AdaptivePlaySliceChallengeSelectCoach,
         "CoachWindow",
         "ChallengesTab",
         {"tutorial.adaptive.playslicechallenge.selectcoach.1", "controls.sliceshot.desc",
          "tutorial.adaptive.playslicechallenge.selectcoach.2"}},
        {TutorialStepId::AdaptivePlayBoostChallengeSelectCoach,
         "CoachWindow",
         "ChallengesTab",
         {"tutorial.adaptive.playboostforehandchallenge.selectcoach.1"}},
        {TutorialStepId::AdaptivePlayDropShotChallengeSelectCoach,
         "CoachWindow",
         "ChallengesTab",
         {"tutorial.adaptive.playboostdropshotchallenge.selectcoach.1"}},
        {TutorialStepId::AdaptiveLinkFacebook, "FriendsWindow", "Link", {"tutorial.adaptive.linkfacebook.openmenu.format"}},
        {TutorialStepId::WatchAdsForFreeCoins, "ShopWindow", "AdsTab", {"tutorial.adaptive.freecoins"}},
    };
    auto found = std::find_if(std::begin(hints), std::end(hints), [step](const Hint& hint) { return hint.Step == step; });
    return found == std::end(hints) ? nullptr : &*found;
}

Markup TextOf(const Hint& hint)
{
    // The text about a linked account has a place for it.
    Markup reward(Price{GameConfig::LinkFacebookReward, CurrencyType::Coins}.ToRichText());
    std::string text;
    for (const char* key : hint.Texts) {
        // "One." and "Two." become two lines, while "One " and "Two." become "One Two." in a
        // single line.
        text += text.empty() || text.ends_with(' ') ? "" : "\n";
        text += LocalizationManager::FormatMarkup(key, reward).Source();
    }
    return Markup(text);
}

// Runs for yes and for no, so the wish not to see the hint again counts with either answer.
void Answer(const Hint& hint, bool isWanted)
{
    if (dynamic_cast<MessageBox&>(*UIManager::GetWindow("MessageBox")).IsDontDisplayAgainSet()) {
        Commands::DisableTutorialStep(hint.Step);
    }
    if (isWanted) {
        UIManager::OpenWindow(hint.Window, true);
        // Searched for after the window has been opened, as it belongs to that window. If it isn't
        // found, the window opens without a spotlight.
        if (SceneObject* next = SceneObject::Find(hint.Next)) {
            Spotlight::On(*next);
        }
    }
}

} // namespace

bool CoachHints::CanOpen(TutorialStepId step) const
{
    const Hint* hint = Find(step);
    // Either way of showing the step is enough; a hint from the table also needs its window to
    // exist.
    return TutorialManager::Instance().HasStep(step) || (hint && UIManager::HasWindow(hint->Window));
}

void CoachHints::Open(TutorialStepId step)
{
    if (TutorialManager::Instance().OpenStepRequest(step)) {
        return;
    }
    // A step that the tutorial manager doesn't open must be in the table, because the result is
    // used without a check for null.
    const Hint& hint = *Find(step);
    MessageBox::Show(LocalizationManager::Text(GameData::Instance().Coaches.at(0)->NameKey()), "",
                     MessageBoxButtons::YesNo | MessageBoxButtons::DontDisplayAgain, [&hint] { Answer(hint, true); },
                     [&hint] { Answer(hint, false); })
        .SetMessage(TextOf(hint));
}

} // namespace Orvanne::Kestrune
