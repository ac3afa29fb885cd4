#pragma once

#include "engine/runtime/Routine.h"
#include "engine/runtime/SceneDocument.h"

#include <optional>
#include <vector>

namespace Orvanne {
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class CardView;
class FlagView;
class MatchInfo;
class NetworkPicture;
class PlayerData;

/// The card that introduces somebody before a match: who he is, what he plays with, and where he is better than the
/// other.
class PlayerAnnounceView final : public Component
{
public:
    static void Describe(Fields& fields);

    void SetPlayers(const PlayerData& player, const PlayerData& opponent, const MatchInfo& match);
    /// Half a second each.
    Routine ShowAsync();
    Routine HideAsync();

    /// A line of the card; a value may be unknown. Percent.
    struct Comparison
    {
        std::string NameKey;
        std::optional<int> Own;
        std::optional<int> Other;
    };
    /// What he is best in against that opponent, then the two greatest differences that are left.
    static std::vector<Comparison> CompareSkills(const PlayerData& player, const PlayerData& opponent);
    /// Only where it is at stake, and known of both.
    static bool ShouldDisplayRating(const MatchInfo& match);
    static bool ShouldDisplayLevel(const MatchInfo& match);

private:
    static void WriteDifference(Label& label, int difference);
    static void WriteRow(SceneObject& row, const Comparison& comparison);

    Ref<Label> _name;
    Ref<SceneObject> _ratingGroup;
    Ref<Label> _rating;
    Ref<Label> _ratingChange;
    Ref<SceneObject> _levelGroup;
    Ref<Label> _level;
    Ref<Label> _levelChange;
    Ref<FlagView> _flag;
    Ref<NetworkPicture> _portrait;
    Ref<CardView> _racket;
    Ref<CardView> _shoes;
    Ref<SceneObject> _rows;
    Ref<SceneObject> _club;
    Ref<Label> _clubName;
    Ref<SceneObject> _clubLeader;
};

} // namespace Orvanne::Kestrune
