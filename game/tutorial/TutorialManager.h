#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Event.h"
#include "game/steps/StepOrder.h"
#include "game/terms/MatchTypes.h"
#include "game/terms/TutorialStepId.h"

#include <map>
#include <memory>
#include <vector>

namespace Orvanne::Kestrune {

class PlayerData;
class TutorialBasicStep;
struct TutorialStepInfo;
struct BackButtonEventArgs;
struct MatchStartEventArgs;

struct TutorialStepEventArgs
{
    TutorialBasicStep& Step;
    bool IsSkipped = false;
};

/// Leads a new player from his first ball to his first match, and everybody through what he asks for later. It knows
/// all steps (`TutorialBasicStep`); one is open at a time, and who asks meanwhile waits for his turn.
class TutorialManager final : public Component
{
public:
    /// Made when it is first needed. It outlives every scene.
    static TutorialManager& Instance();

    // How far the player is. His profile keeps it.

    /// He has played a match, or wants no lessons. Until then the game offers nothing else.
    bool IsTutorialComplete() const { return _tutorialComplete; }
    /// After a match, whichever it was.
    void CompleteTutorial();
    /// He wants to play as he likes.
    void SkipTutorial();
    /// He has left his first lesson: does it go on? False when there is nothing to ask.
    bool AskToContinueTutorial();

    // Steps.

    void AddStep(TutorialStepInfo row, std::unique_ptr<TutorialBasicStep> step);
    /// Somebody has built it.
    bool HasStep(TutorialStepId step) const { return _steps.contains(step); }
    /// The lesson for that type of match can be played.
    bool HasLesson(TutorialType type) const;
    /// Opens it, at once or when its turn comes. False when nobody has built it, the player wants no more of it, or it
    /// is open or waits already.
    bool OpenStepRequest(TutorialStepId step);
    bool IsStepOpened(TutorialStepId step) const;
    bool isOpenedStepsExist() const { return _opened != nullptr; }
    /// None while no step is open.
    const TutorialBasicStep* OpenedStep() const { return _opened; }
    /// Those that wait, too.
    void SkipAllOpenSteps();
    /// However it came.
    static inline StaticEvent<const TutorialStepEventArgs&> StepClosed;

    /// The step that is open leaves the next serve to the judge.
    bool IsStartNewServeAfterGoal() const;

    void ResetState();

    void Created() override;
    void Enabled() override;
    void FixedStep() override;
    void Frame() override;
    HookOrder Order() const override { return {.fixedStep = OrderOf(StepRow::TutorialLesson)}; }

private:
    friend class TutorialBasicStep;

    void OnPlayerLoaded(const std::shared_ptr<PlayerData>& player);
    void OnMatchStarted(const MatchStartEventArgs& args);
    void OnBackButton(BackButtonEventArgs& args);

    TutorialBasicStep* Find(TutorialStepId step) const;
    void OpenNext();
    Routine Play(TutorialBasicStep& step);
    void OnClosingStep(TutorialBasicStep& step);
    void OnAnswered(bool isGoingOn);
    void EndTutorial();

    std::map<TutorialStepId, std::unique_ptr<TutorialBasicStep>> _steps;
    TutorialBasicStep* _opened = nullptr;
    std::vector<TutorialBasicStep*> _waiting;
    Subscription _answer;
    bool _tutorialComplete = true;
};

} // namespace Orvanne::Kestrune
