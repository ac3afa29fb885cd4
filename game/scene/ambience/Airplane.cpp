/*
 * Flies a banner back and forth between two points. `Announce` decides at the start, and again
 * whenever the club state begins, whether it flies and what it says; `Write` fits the text to the
 * banner; `Frame` moves it, turns it round at the ends and may hide it for a pause. Only the child
 * objects are switched on and off, not the one that carries this component, whose `Frame` has to
 * end the pause.
 */
#include "game/scene/ambience/Airplane.h"

#include "engine/graphics/TextRenderer.h"
#include "engine/runtime/SceneType.h"
#include "engine/runtime/Time.h"
#include "game/core/Grid.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/rules/Tournaments.h"
#include "game/data/tables/GameData.h"
#include "game/data/tables/TournamentScheduleRecord.h"
#include "game/localization/LocalizationManager.h"
#include "game/match/rules/Judge.h"
#include "game/player/PlayerController.h"
#include "game/scene/EnviromentController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<Airplane> airplaneType;

/// Who has played fewer matches is welcomed.
constexpr int NewPlayersMatches = 20;
// Counted from the moment of hiding, so the flight comes on top: 640 m at 10 m a second take
// another 64 s.
constexpr float SecondsBetweenFlights = 60.0f;

} // namespace

void Airplane::Describe(Fields& fields)
{
    fields("speed", &Airplane::Speed)("start", &Airplane::StartPosition)("end", &Airplane::EndPosition);
    fields("spawnShift", &Airplane::SpawnShift)("overMatch", &Airplane::IsOverMatch);
}

std::shared_ptr<const TournamentScheduleRecord> Airplane::AnnouncedTournament()
{
    std::shared_ptr<PlayerData> player = PlayerIfAny();
    const GameData& data = GameData::Instance();
    // Without a player the 0 is never used, as the next check returns first.
    int64_t now = player ? Grid::PLC()->CalendarTime() : 0;
    if (!player || !PlayerDataUtility::IsJoinTournamentUnlocked(*player, data, now)) {
        return nullptr;
    }
    // The first match in the given order wins; both ends of the period count as open.
    for (const auto& scheduled : PlayerDataUtility::GetVisibleTournaments(*player, data, now)) {
        bool isOpenNow = scheduled->StartTime <= now && now <= scheduled->EndTime;
        if (isOpenNow && !PlayerDataUtility::IsTournamentCompleted(*player, *scheduled)) {
            return scheduled;
        }
    }
    return nullptr;
}

void Airplane::Enabled()
{
    Listen(EnviromentController::StateChangedToClub, &Airplane::Announce);
    // A new language changes only the text, by the kept `_textKey`; the flight goes on.
    Listen(LocalizationManager::LanguageChanged, &Airplane::Write);
    SetVisible(false);
}

void Airplane::Announce()
{
    std::shared_ptr<PlayerData> player = PlayerIfAny();
    auto tournament = AnnouncedTournament();
    _hasAnnounce = tournament != nullptr;
    // A tournament is shown to every player, the welcome only below the limit: with 19 matches it
    // flies, with 20 it doesn't.
    _isFlying = player && (_hasAnnounce || player->Statistics.MatchesPlayed() < NewPlayersMatches);
    SetVisible(_isFlying);
    if (!_isFlying) {
        return;
    }
    _textKey = _hasAnnounce ? tournament->Tournament->NameKey() : "airplane.welcome";
    Write();
    // With 0 or 2 matches the flight begins 80 m along, at x = -240 for the default points; with 1
    // match at -320.
    bool isShifted = player->Statistics.MatchesPlayed() % 2 == 0;
    Vector3 way = (EndPosition - StartPosition).Normalized();
    Transform().SetPosition(StartPosition + way * (isShifted ? SpawnShift : 0.0f));
    Transform().LookAt(EndPosition);
    _forward = true;
    _nextMoveTime = 0.0f;
}

void Airplane::Write()
{
    std::string text = LocalizationManager::Text(_textKey);
    for (const auto& child : Object().Children()) {
        if (auto* line = child->Get<TextRenderer>()) {
            constexpr float longest = 34.0f; // metres of the banner
            line->Text = text;
            // A width of 10 gives 34 / 10 = 3.4; a width of 5 would give 6.8 and is held at 4.6.
            // The 0.1 prevents a division by zero for an empty text.
            line->Size = std::min(4.6f, longest / std::max(Font::Load(line->FontName)->Shape(text).width, 0.1f));
            line->Apply();
        }
    }
}

void Airplane::SetVisible(bool isVisible)
{
    for (const auto& child : Object().Children()) {
        child->SetActive(isVisible);
    }
}

void Airplane::Frame()
{
    if (!_isFlying || Time::Now() < _nextMoveTime) {
        return;
    }
    // A time above 0 that has passed means a pause has just ended: the banner is shown once and
    // the mark cleared.
    if (std::exchange(_nextMoveTime, 0.0f) > 0.0f) {
        SetVisible(true);
    }
    Vector3 target = _forward ? EndPosition : StartPosition;
    Vector3 way = target - Transform().Position();
    float step = Speed * Time::DeltaTime();
    // Within one step of the end it turns instead of moving, so it doesn't overshoot.
    if (way.Length() > step) {
        Transform().SetPosition(Transform().Position() + way.Normalized() * step);
        Transform().LookAt(target);
        return;
    }
    _forward = !_forward;
    // A tournament outside a match turns round in full sight; the welcome, and any banner over a
    // match, pauses at each end.
    if (!_hasAnnounce || IsOverMatch) {
        SetVisible(false);
        _nextMoveTime = Time::Now() + SecondsBetweenFlights;
    }
}

} // namespace Orvanne::Kestrune
