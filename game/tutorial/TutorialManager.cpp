/*
 * Runs the tutorial steps one at a time and keeps account of whether the player is done with the
 * tutorial. `Created` builds the steps from the table; they live on and can be opened again.
 * `OpenStepRequest` puts a step in `_waiting`, `OpenNext` takes the front one as `_opened` and
 * starts its routine, and `OnClosingStep` frees what it held, puts its successor in front and
 * calls `OpenNext` again. The end of a match or a reset empties the queue and skips the open step.
 */
#include "game/tutorial/TutorialManager.h"

#include "engine/runtime/EngineLog.h"
#include "game/analytics/AnalyticsHelper.h"
#include "game/core/Grid.h"
#include "game/core/GridController.h"
#include "game/core/Log.h"
#include "game/core/LogSettings.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/ContentTable.h"
#include "game/match/rules/IMatchSession.h"
#include "game/match/rules/Judge.h"
#include "game/notifications/HintRules.h"
#include "game/player/HintCommands.h"
#include "game/player/PlayerController.h"
#include "game/tutorial/TutorialPointer.h"
#include "game/tutorial/TutorialWindows.h"
#include "game/tutorial/hints/AdaptiveTutorialController.h"
#include "game/tutorial/lessons/MatchIntroStep.h"
#include "game/ui/framework/Spotlight.h"
#include "game/ui/framework/UIManager.h"

namespace Orvanne::Kestrune {

namespace {

ProcessState<Ref<TutorialManager>> theManager;

const GridReset reset(ResetTurn::Tutorial, [] {
    // Asked directly, as `Instance` would create a manager only to reset it.
    if (*theManager) {
        (*theManager)->ResetState();
    }
});

/// What the rules for hints suggest, steps do.
struct HintSteps final : IHintSteps
{
    // True as soon as the step exists; `Open` may still be refused, when it is disabled, open or
    // waiting.
    bool CanOpen(TutorialStepId step) const override { return TutorialManager::Instance().HasStep(step); }
    void Open(TutorialStepId step) override { TutorialManager::Instance().OpenStepRequest(step); }
};

HintsData* Hints()
{
    return Grid::PLC() && Grid::PLC()->PlayerData() ? &Grid::PLC()->Hints() : nullptr;
}

} // namespace

TutorialManager& TutorialManager::Instance()
{
    if (!*theManager) {
        SceneObject& object = SceneObject::Create("Tutorial");
        object.KeepAcrossScenes();
        *theManager = object.Add<TutorialManager>();
        // After `theManager` is set, so that an `Instance` call from the controller finds this one
        // and makes no second.
        object.Add<AdaptiveTutorialController>();
    }
    return **theManager;
}

void TutorialManager::Created()
{
    IHintSteps::SetCurrent(std::make_shared<HintSteps>());
    std::vector<TutorialStepInfo> rows;
    ReadTable("steps.json", rows, "tutorial");
    for (TutorialStepInfo& row : rows) {
        // A row whose class isn't known is left out, and requests for it return false.
        if (auto step = TutorialStepTypes::Create(row.Step)) {
            AddStep(std::move(row), std::move(step));
        }
    }
}

void TutorialManager::AddStep(TutorialStepInfo row, std::unique_ptr<TutorialBasicStep> step)
{
    // The row goes in first: `StepId` reads it, both for the key below and for a listener's
    // request.
    step->_info = std::move(row);
    step->RegisterListener();
    // `std::move` only casts, so the id is read before the pointer is taken. Of two rows with one
    // id the later step stays.
    _steps[step->StepId()] = std::move(step);
}

void TutorialManager::Enabled()
{
    Listen(PlayerController::PlayerDataInitialized, &TutorialManager::OnPlayerLoaded);
    Listen(Judge::MatchStarted, &TutorialManager::OnMatchStarted);
    Listen(Judge::MatchEnded, &TutorialManager::SkipAllOpenSteps);
    Listen(UIManager::BackButton_E, &TutorialManager::OnBackButton);
}

void TutorialManager::ResetState()
{
    SkipAllOpenSteps();
    // Until a player is loaded nobody is asked to go on; `OnPlayerLoaded` then decides anew.
    _tutorialComplete = true;
}

// How far the player is.

void TutorialManager::OnPlayerLoaded(const std::shared_ptr<PlayerData>& player)
{
    if (player->IsFirstSession()) {
        player->Hints.IsTutorialMatchComplete = false;
        player->Hints.IsTutorialSkillsComplete = false;
        player->Hints.IsTutorialEquipmentComplete = false;
        player->Hints.IsDirty = true;
        AnalyticsHelper::TutorialStart();
    }
    _tutorialComplete = player->Hints.IsTutorialMatchComplete || player->Statistics.MatchesPlayed() > 0;
}

void TutorialManager::CompleteTutorial()
{
    if (!_tutorialComplete) {
        AnalyticsHelper::TutorialStep("Match");
        EndTutorial();
    }
}

void TutorialManager::SkipTutorial()
{
    if (!_tutorialComplete) {
        if (HintsData* hints = Hints()) {
            hints->IsTutorialSkillsComplete = true;
        }
        EndTutorial();
    }
}

void TutorialManager::EndTutorial()
{
    _tutorialComplete = true;
    if (HintsData* hints = Hints()) {
        hints->IsTutorialMatchComplete = true;
        hints->IsDirty = true;
        Grid::PLC()->SaveHintsData();
        PlayerController::NewMarkRemoved.Invoke();
    }
}

bool TutorialManager::AskToContinueTutorial()
{
    if (_tutorialComplete || Player().Currency.TrainingPoints < 1) {
        return false;
    }
    _answer = ContinueTutorialMessageWindow::Show().Answered.Add([this](bool isGoingOn) { OnAnswered(isGoingOn); });
    return true;
}

void TutorialManager::OnAnswered(bool isGoingOn)
{
    if (isGoingOn) {
        IMatchSession::Current().StartLesson(TutorialType::Common);
    } else {
        SkipTutorial();
    }
}

// Matches.

void TutorialManager::OnMatchStarted(const MatchStartEventArgs& args)
{
    if (IsLesson(args.Matchtype())) {
        if (Hints()) {
            Grid::PLC()->SaveHintsData(); // should the game end now, he is asked whether the lessons go on
        }
        OpenStepRequest(TutorialStepId::MatchIntro);
    }
}

bool TutorialManager::HasLesson(TutorialType type) const
{
    return HasStep(MatchIntroStep::FirstLesson(type));
}

bool TutorialManager::IsStartNewServeAfterGoal() const
{
    return !_opened || _opened->_isStartNewServeAfterGoal;
}

void TutorialManager::OnBackButton(BackButtonEventArgs& args)
{
    bool isLesson = Grid::JDG() && IsLesson(Grid::JDG()->OngoingMatchType());
    // `|=` keeps what another listener has handled. With a window open the button is left to it.
    args.IsHandled |= isLesson && _opened && !UIManager::IsAnyWindowOpened();
}

// Steps.

TutorialBasicStep* TutorialManager::Find(TutorialStepId step) const
{
    auto found = _steps.find(step);
    return found == _steps.end() ? nullptr : found->second.get();
}

bool TutorialManager::IsStepOpened(TutorialStepId step) const
{
    return _opened && _opened->StepId() == step;
}

bool TutorialManager::OpenStepRequest(TutorialStepId id)
{
    TutorialBasicStep* step = Find(id);
    bool isUnwanted = Hints() && Hints()->DisabledSteps.contains(static_cast<int32_t>(id));
    if (!step || isUnwanted || step == _opened || std::find(_waiting.begin(), _waiting.end(), step) != _waiting.end()) {
        return false;
    }
    _waiting.push_back(step);
    OpenNext();
    // Taken into the queue, not necessarily opened: another step may be open, or `CanOpen` may
    // have turned it away.
    return true;
}

void TutorialManager::OpenNext()
{
    while (!_opened && !_waiting.empty()) {
        TutorialBasicStep& step = *_waiting.front();
        _waiting.erase(_waiting.begin());
        // It has left the queue already: a step whose moment has passed isn't kept for later, and
        // the loop goes on to the one behind it.
        if (!step.CanOpen()) {
            continue;
        }
        _opened = &step;
        step._isOpened = true;
        // The object is the same at each opening, so what the last one left is reset before `Play`
        // starts; `FollowWith` may change `_next` afterwards.
        step._isSkipped = false;
        step._isStartNewServeAfterGoal = true;
        step._next = step._info.Next;
        step._time.SetScale(step._info.Pauses ? 0.0f : 1.0f);
        step._playing = StartRoutine(Play(step));
    }
}

Routine TutorialManager::Play(TutorialBasicStep& step)
{
    try {
        Routine play = step.Play();
        co_await std::move(play);
    } catch (...) {
        // A step that throws must not block the queue: it closes as skipped, so its successor
        // doesn't come, but those waiting do.
        step._isSkipped = true;
        EngineLog::Exception("tutorial step " + step._info.Step, std::current_exception());
    }
    OnClosingStep(step);
}

void TutorialManager::OnClosingStep(TutorialBasicStep& step)
{
    // `_isOpened` falls at the first call, so a `CloseStepRequest` from within `OnClosed` does
    // nothing. For a step that isn't `_opened` the flag isn't touched.
    if (_opened != &step || !std::exchange(step._isOpened, false)) {
        return;
    }
    step._playing.Stop(); // and lets go of all that it holds
    step._subscriptions.clear();
    step._suggestion = nullptr;
    step._time.Release();
    TutorialPointer::Hide();
    Spotlight::Off();
    if (LogSettings::DebugTutorial) {
        Log::Write(LogCategory::Tutorial, "[Tutorial] Close step {0}", step._info.Step);
    }
    step.OnClosed(step._isSkipped);
    // Only after `OnClosed`: a step requested there waits in the queue and doesn't open in the
    // middle of the closing.
    _opened = nullptr;
    if (!step._isSkipped) {
        // Skipping doesn't use a step up: one with `Once` may come again until it has been seen
        // through.
        if (step._info.Once && Hints()) {
            Commands::DisableTutorialStep(step.StepId());
        }
        if (TutorialBasicStep* next = step._next ? Find(*step._next) : nullptr) {
            // In front: with B and C waiting and N as successor the order is N, B, C. `OpenNext`
            // still asks its `CanOpen`.
            _waiting.insert(_waiting.begin(), next);
        }
    }
    StepClosed.Invoke({step, step._isSkipped});
    OpenNext();
}

void TutorialManager::SkipAllOpenSteps()
{
    // First, or `SkipStep` would open the next one waiting through `OnClosingStep`.
    _waiting.clear();
    if (_opened) {
        _opened->SkipStep();
    }
}

void TutorialManager::FixedStep()
{
    if (_opened) {
        _opened->FixedStep();
    }
}

void TutorialManager::Frame()
{
    // The step may close itself in this call and another be open after it, so nothing is done with
    // `_opened` afterwards.
    if (_opened) {
        _opened->Frame();
    }
}

} // namespace Orvanne::Kestrune
