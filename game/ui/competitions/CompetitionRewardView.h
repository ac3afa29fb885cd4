#pragma once

#include "engine/runtime/Component.h"
#include "engine/runtime/Routine.h"
#include "game/data/tables/RewardData.h"

#include <functional>

namespace Orvanne {
class Fields;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class ChalkSpray;
class CupView;
class RewardCards;
class TournamentInfo;

/// The end of a league or a tournament: the cup falls into its place, what it brings opens card by card and flies to
/// where the player keeps it, and only then can he go on.
class CompetitionRewardView final : public Component
{
public:
    struct Content
    {
        int Place = 0;
        /// None for a league.
        std::shared_ptr<const TournamentInfo> Tournament;
        int Level = 1;
        std::string Competition;
        std::string Details;
        RewardData Reward;
        int RatingReward = 0;
    };

    static void Describe(Fields& fields);

    /// `take`: puts the reward into the profile. Called once.
    void Show(Content content, std::function<void()> take);

private:
    void ShowCards(const RewardData& reward);
    Routine Play(Content content, std::function<void()> take);

    Ref<CupView> _cup;
    Ref<ChalkSpray> _chalk;
    Ref<Label> _place;
    Ref<Label> _competition;
    Ref<Label> _details;
    Ref<SceneObject> _ratingPrize;
    Ref<Label> _rating;
    Ref<RewardCards> _cards;
    Ref<SceneObject> _okButton;
};

} // namespace Orvanne::Kestrune
