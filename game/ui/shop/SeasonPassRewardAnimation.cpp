/*
 * Plays the drop of the season pass picture and keeps the remaining time of the season up to date.
 * Enabled starts one linear tween over the whole length, and Show works out the look of each piece
 * from the time alone, without any memory of the previous frame. The countdown in Frame runs apart
 * from the tween.
 */
#include "game/ui/shop/SeasonPassRewardAnimation.h"

#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Box.h"
#include "engine/ui/Tween.h"
#include "engine/ui/text/Label.h"
#include "game/core/TimeUtility.h"
#include "game/data/profile/PlayerData.h"
#include "game/data/tables/SeasonInfo.h"
#include "game/localization/LocalizationManager.h"
#include "game/player/PlayerController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<SeasonPassRewardAnimation> seasonPassRewardAnimationType;

struct Piece
{
    const char* name;
    float start;
    /// Where it comes from, in points above its place.
    float height;
    /// At which it comes to lie, in degrees.
    float angle = 0.0f;
};

constexpr float Above = 120.0f;
constexpr float Below = -60.0f;

// Each name must be a child with a Box, as Show uses it unchecked. The last start, 1.66, is
// repeated by hand in Length; a piece that starts later needs a greater Length, or it would stop
// in the air.
constexpr Piece Pieces[] = {
    {"Ticket", 0.0f, Above, 3.0f},         {"Season", 0.3f, Below, 3.0f},       {"Ball", 0.6f, Below},
    {"EquipmentCards", 0.9f, Above, 9.0f}, {"SkillCards", 1.0f, Above, -2.0f},  {"RandomCards", 1.1f, Above, -10.0f},
    {"CardShadow", 1.1f, Above},           {"ShortPremiumPile", 1.18f, Above},  {"TallPremiumPile", 1.26f, Above},
    {"MiddleGoldPile", 1.34f, Above},      {"MiddlePremiumPile", 1.42f, Above}, {"TallGoldPile", 1.5f, Above},
    {"FrontPremiumCoins", 1.58f, Above},   {"FrontGoldCoins", 1.66f, Above},
};

constexpr float Fall = 0.3f;
/// After the last one has started: it swells a little when it has landed.
constexpr float Length = 1.66f + Fall + 0.1f;

} // namespace

void SeasonPassRewardAnimation::Describe(Fields& fields)
{
    fields("Season", &SeasonPassRewardAnimation::_title)("Rest", &SeasonPassRewardAnimation::_rest);
    fields.FindByName();
}

void SeasonPassRewardAnimation::Enabled()
{
    const auto& season = Player().Season.ActiveSeason;
    _title->SetText(season ? season->LocalizedName() : "");
    // An earlier run is stopped first, so that two tweens don't write to the same boxes.
    _falling.Stop();
    // Linear, because each piece is eased by itself in Show.
    _falling = StartRoutine(Tween(Length, Ease::Linear, [this](float part) { Show(part * Length); }));
}

void SeasonPassRewardAnimation::Frame()
{
    // Milliseconds cut down to seconds, and held at 0 once the season is over.
    int64_t left = std::max<int64_t>((Player().Season.EndTime - Grid::PLC()->CalendarTime()) / 1000, 0);
    _rest->SetText(LocalizationManager::Format("shop.timeleft.format", TimeUtility::SecondsToString(left)));
}

void SeasonPassRewardAnimation::Show(float time)
{
    for (const Piece& piece : Pieces) {
        Box::Appearance& look = Object().Child(piece.name)->Get<Box>()->Look;
        // Negative before its turn, which leaves the piece transparent at its starting height.
        // Halfway, at 0.15 s, it is half visible and a piece from 120 has 30 points to go.
        float age = time - piece.start;
        float fallen = Clamp01(age / Fall);
        // A peak 0.1 s wide on either side of the landing: full size 1.1 at an age of 0.3, back to
        // 1.0 at 0.4, which is just when Length ends for the last piece.
        float swollen = Clamp01(1.0f - std::abs(age - Fall) / 0.1f);
        look.shift.y = piece.height * (1.0f - Eased(Ease::OutQuad, fallen));
        look.alpha = fallen;
        look.scale = 1.0f + 0.1f * swollen;
        look.angle = piece.angle;
    }
}

} // namespace Orvanne::Kestrune
