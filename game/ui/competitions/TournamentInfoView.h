#pragma once

#include "engine/runtime/Component.h"

namespace Orvanne {
class Fields;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CupView;
class PremiumMembershipTimerView;
class PrizeView;
class ProductHint;
class TournamentLogoView;
class TournamentScheduleRecord;
struct TournamentOffer;

/// What there is to win in a tournament, what it costs, and the way into it. Who has won it sees his trophy there.
class TournamentInfoView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show(std::shared_ptr<const TournamentScheduleRecord> scheduled);

    void Frame() override;

private:
    TournamentOffer Offer() const;
    void Refresh();
    void ShowTrophy(bool isWon);
    void OnJoin();

    std::shared_ptr<const TournamentScheduleRecord> _scheduled;
    Ref<TournamentLogoView> _logo;
    Ref<Label> _name;
    Ref<Label> _place;
    Ref<Label> _rounds;
    Ref<Label> _limit;
    Ref<SceneObject> _timer;
    Ref<Label> _timerText;
    Ref<Label> _timeLeft;
    Ref<PrizeView> _gold;
    Ref<PrizeView> _silver;
    Ref<PremiumMembershipTimerView> _membership;
    Ref<ProductHint> _productHint;
    Ref<SceneObject> _join;
    Ref<Label> _joinText;
    Ref<SceneObject> _coin;
    Ref<SceneObject> _gem;
    Ref<Label> _price;
    Ref<SceneObject> _prizes;
    Ref<CupView> _trophy;
    Ref<SceneObject> _over;
    Ref<Label> _overText;
    int64_t _shownSecond = -1;
};

} // namespace Orvanne::Kestrune
