/*
 * Lets icons fly from a place on the screen to a number in the header, which grows by a share as
 * each one lands. A caller takes a handle from PrepareAnimation and later moves it into
 * AnimateCollectible or CardUpgradeAnimation. These split the reserved amount and start FlyAll,
 * which runs one Fly for each share. The handle goes along in a shared pointer, so it lives as
 * long as the flight.
 */
#include "game/ui/meta/BudgetPanel.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/IconView.h"
#include "engine/ui/Tween.h"
#include "game/data/tables/GameData.h"
#include "game/player/PlayerController.h"
#include "game/scene/sound/SoundController.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<BudgetPanel> budgetPanelType;

/// Above all windows.
constexpr int FlightLayer = 900;
constexpr int MostPieces = 5;
constexpr int MostExperiencePieces = 3;

using Handle = PlayerCurrencyView::AnimationHandle;

/// How the pieces of one reward fly: in a lob, one after the other.
struct Lob
{
    float first;
    float gap;
    float seconds;
};
// Of five coins the last starts after 0.05 + 4 * 0.08 = 0.37 seconds and lands at about 1.07.
constexpr Lob Coins{0.05f, 0.08f, 0.7f};
constexpr Lob Experience{0.1f, 0.2f, 0.9f};

Vector2 MiddleOf(const SceneObject& element)
{
    Box* box = element.Get<Box>();
    return box ? box->Area().Center() : Vector2();
}

// Piece and target may both be gone before the flight ends: each step asks for them anew and does
// nothing without them.
Routine Fly(Ref<SceneObject> piece, Vector2 from, Ref<SceneObject> target, Lob lob, float delay)
{
    co_await RealSeconds(delay);
    auto show = [piece, from, target, lob](float part) {
        Box* box = piece ? piece->Get<Box>() : nullptr;
        if (!box || !target) {
            return;
        }
        // Read at every step, so the piece still arrives when the header moves meanwhile.
        Vector2 to = MiddleOf(*target);
        // The factor 4 * part * (1 - part) is 0 at both ends and 1 half-way. With 500 between the
        // two heights the bow is 70 at its widest, and the piece starts and lands exactly where it
        // should.
        float rise = 4.0f * part * (1.0f - part) * 0.14f * std::abs(to.y - from.y);
        Vector2 way = (to - from) * part;
        box->Look.shift = {way.x - rise, way.y + rise};
        box->Look.alpha = 1.0f;
        box->Look.scale = 1.5f - 0.5f * part;
    };
    Routine flight = Tween(lob.seconds, Ease::InQuad, show);
    co_await std::move(flight);
}

// Needs a handle that has a view: both callers let only a reserved amount above zero come this
// far.
Routine FlyAll(std::vector<int> shares, Vector2 from, std::string icon, Lob lob, std::shared_ptr<Handle> reward)
{
    Ref<SceneObject> target = reward->View()->FlyAnimationTarget();
    SceneObject& sky = SceneObject::Create("Flying rewards");
    Ref<SceneObject> all = sky;
    sky.Add<Box>();
    sky.Add<Canvas>([](Canvas& canvas) {
        canvas.Layer = FlightLayer;
        canvas.IsUntouchable = true;
    });
    std::vector<RoutineHandle> flights;
    for (size_t i = 0; i < shares.size(); ++i) {
        SceneObject& piece = SceneObject::Create("Piece", &sky);
        piece.Add<Box>([&](Box& box) {
            constexpr float size = 30.0f;
            BoxPlace place;
            place.left = from.x - size * 0.5f;
            place.bottom = from.y - size * 0.5f;
            place.width = place.height = size;
            box.SetPlace(place);
            box.Look.alpha = 0.0f;
        });
        piece.Add<IconView>().SetIcon(icon);
        flights.push_back(
            RoutineRunner::StartRoutine(Fly(piece, from, target, lob, lob.first + lob.gap * static_cast<float>(i))));
    }
    // All flights last equally long, so waiting for them in the order of their start is also the
    // order in which they land.
    for (size_t i = 0; i < shares.size(); ++i) {
        co_await flights[i];
        // Accepted even when the pieces are gone, so that the number still gets the whole reward.
        reward->AcceptReward(shares[i]);
        if (Grid::SND()) {
            Grid::SND()->PlayOnScreen("Coin");
        }
        if (all) {
            // Only hidden, not destroyed: index i must go on meaning the same child until the last
            // piece has landed.
            all->Children()[i]->SetActive(false);
        }
    }
    if (all) {
        all->Destroy();
    }
}

std::string IconOf(BudgetItem item)
{
    switch (item) {
    case BudgetItem::Level:
        return "experience";
    case BudgetItem::Rating:
        return "rating-cup";
    case BudgetItem::SeasonPoints:
        return "season-point";
    case BudgetItem::GoldCoins:
        return "coin";
    case BudgetItem::PremiumCoins:
        return "premium";
    }
    return "";
}

void Start(std::vector<int> shares, const SceneObject& from, const Lob& lob, Handle reward)
{
    // Asked before the next line moves the handle away.
    std::string icon = IconOf(reward.View()->Item());
    auto kept = std::make_shared<Handle>(std::move(reward));
    RoutineRunner::StartRoutine(FlyAll(std::move(shares), MiddleOf(from), std::move(icon), lob, std::move(kept)));
}

/// Of the header on top.
PlayerCurrencyView* Find(BudgetItem item)
{
    for (Canvas* canvas : Canvas::All()) {
        if (auto* panel = canvas->Object().GetInChildren<BudgetPanel>()) {
            // Only direct children of the panel are looked at: a currency view nested deeper isn't
            // found.
            for (const auto& cell : panel->Object().Children()) {
                if (auto* view = cell->Get<PlayerCurrencyView>(); view && view->Item() == item) {
                    return view;
                }
            }
        }
    }
    return nullptr;
}

} // namespace

// Cuts by running totals, so rounding loses nothing: 7 in 3 pieces has the totals 2, 4 and 7,
// which makes 2, 2 and 3. `pieces` must be at least 1; a reward of 0 gives a single share of 0.
std::vector<int> BudgetPanel::Share(int reward, int pieces)
{
    std::vector<int> shares;
    pieces = std::clamp(reward, 1, pieces);
    int given = 0;
    for (int i = 1; i <= pieces; ++i) {
        int until = reward * i / pieces;
        shares.push_back(until - std::exchange(given, until));
    }
    return shares;
}

// Moves a part of one share into the share before it when the level lies between their landings.
// The sum stays the same: 10 is first 3, 3 and 4; with 5 missing the first takes 2 from the
// second, which makes 5, 1 and 4.
std::vector<int> BudgetPanel::ShareExperience(int reward, int missing)
{
    std::vector<int> shares = Share(reward, MostExperiencePieces);
    int given = 0;
    for (size_t i = 0; i + 1 < shares.size(); ++i) {
        int after = given + shares[i];
        if (after < missing && missing < after + shares[i + 1]) {
            shares[i + 1] -= missing - after;
            shares[i] += missing - after;
        }
        given += shares[i];
    }
    return shares;
}

PlayerCurrencyView::AnimationHandle BudgetPanel::PrepareAnimation(BudgetItem item, int reward)
{
    PlayerCurrencyView* view = Find(item);
    return view ? view->PrepareAnimation(reward) : Handle();
}

void BudgetPanel::AnimateCollectible(const SceneObject& from, Handle reward)
{
    if (int amount = reward.ReservedReward(); amount > 0) {
        Start(Share(amount, MostPieces), from, Coins, std::move(reward));
    }
}

void BudgetPanel::CardUpgradeAnimation(const SceneObject& from, Handle reward)
{
    if (int amount = reward.ReservedReward(); amount > 0) {
        const PlayerLevelProgression& levels = GameData::Instance().PlayerLevelProgression;
        // Counted from what the header shows, not from the profile, since the pieces add to the
        // shown number.
        int shown = reward.View()->DisplayedValue();
        int missing = levels.GetExpForLevel(levels.GetLevelForExp(shown) + 1) - shown;
        Start(ShareExperience(amount, missing), from, Experience, std::move(reward));
    }
}

} // namespace Orvanne::Kestrune
