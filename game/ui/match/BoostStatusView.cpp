/*
 * Shows the boost of one side as an icon and lets it leap when the boost takes effect. In play it
 * follows the BoostManager of that side's character and passes choices and effects to the
 * recorder; in a replay the recorded events drive the same icon instead. Frame counts down the
 * times that the handlers set, and turns them into the icon's scale.
 */
#include "game/ui/match/BoostStatusView.h"

#include "engine/runtime/Time.h"
#include "engine/ui/IconView.h"
#include "game/core/Grid.h"
#include "game/data/profile/BoostInstance.h"
#include "game/match/characters/BoostManager.h"
#include "game/match/characters/Character.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/replay/AnimationRecordController.h"
#include "game/replay/AnimationReplayController.h"
#include "game/replay/GameRecorder.h"
#include "game/ui/look/BoostLook.h"
#include "game/ui/match/ParticleEffectManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<BoostStatusView> boostStatusViewType;
constexpr float LeapTime = 0.5f;

} // namespace

void BoostStatusView::Describe(Fields& fields)
{
    fields("side", &BoostStatusView::_side)("Icon", &BoostStatusView::_icon);
    fields.FindByName();
}

void BoostStatusView::Enabled()
{
    Listen(Judge::MatchStarted, &BoostStatusView::Follow);
    Listen(Judge::NewServeStarted, &BoostStatusView::Refresh);
    Listen(PlayerController::BoostConsumed, &BoostStatusView::Refresh);
    Listen(AnimationReplayController::OnBoostChoose, &BoostStatusView::OnReplayChoice);
    Listen(AnimationReplayController::PlayBoostStatusEffect, &BoostStatusView::Leap);
    Follow();
}

void BoostStatusView::Follow()
{
    // The old subscriptions go first: they belong to the character followed so far, and keeping
    // them would let one boost be reported twice.
    _boosts.clear();
    const Character* character = Grid::JDG() ? Grid::JDG()->GetCharacter(_side) : nullptr;
    if (auto* boosts = character ? character->Object().Get<BoostManager>() : nullptr) {
        _boosts.push_back(boosts->BoostActivated.Add([this](bool isContinuous) { OnActivated(isContinuous); }));
        _boosts.push_back(boosts->BoostSelected.Add([this](const auto&) { Refresh(); }));
    }
    Refresh();
}

void BoostStatusView::Refresh()
{
    const Judge* judge = Grid::JDG();
    const Character* character = judge ? judge->GetCharacter(_side) : nullptr;
    if (character && judge->IsReplaying()) {
        return; // the recording tells
    }
    const auto* boosts = character ? character->Object().Get<BoostManager>() : nullptr;
    // A chosen boost without cards left is shown as none.
    bool isOn = boosts && boosts->Boost() && boosts->Boost()->Count > 0;
    Show(isOn ? boosts->Boost()->BoostType() : BoostType::None);
    // Comes after Show, since Record writes down the type that Show has just set.
    Record(false);
}

void BoostStatusView::Show(BoostType type)
{
    _type = type;
    _icon->Object().SetActive(type != BoostType::None);
    _icon->SetIcon(BoostIcon(type));
}

void BoostStatusView::Record(bool isAtWork) const
{
    const GameRecorder* recorder = Grid::GMR();
    // Having no boost is not recorded, nor is anything outside a recording.
    if (_type != BoostType::None && recorder && recorder->IsRecording() && recorder->AnimationRecorder()) {
        recorder->AnimationRecorder()->AddBoostRecord(_type, isAtWork, IsBottom(_side));
    }
}

void BoostStatusView::OnActivated(bool isContinuous)
{
    if (_type == BoostType::None) {
        return;
    }
    // Each call sets the time back to half a second and looks at what was left of it. A continuous
    // boost reported at 0, 0.3 and 0.6 seconds leaps only at 0; reported again at 1.2, it leaps
    // anew. One that is not continuous leaps every time.
    if (bool isStillAtWork = std::exchange(_workTimeLeft, LeapTime) > 0.0f; isContinuous && isStillAtWork) {
        return;
    }
    // The opponent's helps him before the player can read it.
    _delay = IsTop(_side) ? _random.Value() : 0.0f;
    _leapTimeLeft = LeapTime;
    if (ParticleEffectManager* effects = ParticleEffectManager::Instance()) {
        effects->HandleBoostEffect(_side);
    }
    // Recorded at once, even when the icon still waits for its delay.
    Record(true);
}

void BoostStatusView::Leap()
{
    // A replayed leap starts now, so a delay still pending is dropped.
    _delay = 0.0f;
    _leapTimeLeft = LeapTime;
}

void BoostStatusView::OnReplayChoice(const BoostStatusViewAction& action)
{
    if (action.IsBottomPlayer == IsBottom(_side)) {
        Show(action.BoostType);
    }
}

void BoostStatusView::Frame()
{
    _workTimeLeft = std::max(_workTimeLeft - Time::DeltaTime(), 0.0f);
    // The leap does not run down while the delay lasts, so afterwards it is seen in full.
    if (_delay > 0.0f) {
        _delay -= Time::DeltaTime();
        return;
    }
    _leapTimeLeft = std::max(_leapTimeLeft - Time::DeltaTime(), 0.0f);
    // Half a sine wave: the scale is 1 with 0.5 seconds left, 1.6 with 0.25 and 1 again at the
    // end.
    _icon->Element().Look.scale = 1.0f + 0.6f * std::sin(Pi * _leapTimeLeft / LeapTime);
}

} // namespace Orvanne::Kestrune
