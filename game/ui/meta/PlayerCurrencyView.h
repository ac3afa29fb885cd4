#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class Bar;
class PlayerData;

/// What the header shows. `Level` is counted in experience.
enum class BudgetItem
{
    Level,
    Rating,
    SeasonPoints,
    GoldCoins,
    PremiumCoins
};

/// One number of the header, with its bar. It runs to what is new in the profile, but for what is still on its way:
/// rewards that fly there are held back until they land.
class PlayerCurrencyView final : public Component
{
public:
    static void Describe(Fields& fields);

    BudgetItem Item() const { return _item; }
    /// What the profile has, without what is held back.
    int DisplayedValue() const { return _targetValue - _reservedReward; }
    /// Where rewards land.
    SceneObject& FlyAnimationTarget() const { return *_icon; }

    /// Part of the profile's value that is on its way here: one at a time. It has arrived when this ends, when the view
    /// is no longer seen, and when something new sets out.
    class AnimationHandle
    {
    public:
        AnimationHandle() = default;
        AnimationHandle(AnimationHandle&& other) noexcept { *this = std::move(other); }
        AnimationHandle& operator=(AnimationHandle&& other) noexcept;
        ~AnimationHandle() { Dispose(); }

        /// None once the view has gone, or when there never was one.
        PlayerCurrencyView* View() const { return _view.Get(); }
        int ReservedReward() const { return _view && _view->_round == _round ? _view->_reservedReward : 0; }
        /// So much of it has landed.
        void AcceptReward(int reward);
        void Dispose() { AcceptReward(ReservedReward()); }

    private:
        friend class PlayerCurrencyView;
        Ref<PlayerCurrencyView> _view;
        int _round = 0;
    };
    /// Before the profile gets it, or in the same frame.
    AnimationHandle PrepareAnimation(int reward);

    void Enabled() override;
    void Frame() override;
    void Disabled() override { Release(); }

private:
    void Refresh();
    void Release();
    void OnClicked();
    void Write(int value);

    BudgetItem _item = BudgetItem::GoldCoins;
    /// The window behind it.
    std::string _opens;
    Ref<SceneObject> _icon;
    Ref<Label> _number;
    Ref<Bar> _bar;

    int _targetValue = 0;
    int _reservedReward = 0;
    /// Of the reservation.
    int _round = 0;
    /// The number runs from one to the other.
    float _from = 0.0f;
    float _shown = 0.0f;
    int _goal = 0;
    float _since = 0.0f;
    int _written = -1;
    /// Grows as something lands.
    float _nod = 0.0f;
};

} // namespace Orvanne::Kestrune
