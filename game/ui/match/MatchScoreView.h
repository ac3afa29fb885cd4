#pragma once

#include "engine/runtime/SceneObject.h"

namespace Orvanne {
class Fields;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

struct MatchEndEventArgs;

/// How a match ended and who was better in what: `content/ui/pages/MatchScore.json`.
class MatchScoreView final : public Component
{
public:
    static void Describe(Fields& fields);

    void Show(const MatchEndEventArgs& result);
    /// Beside the score, for matches that change it.
    void ShowRating(int rating, int change);
    void HideRating() { _board->SetActive(false); }
    /// From here rewards fly to the header.
    const SceneObject& Cup() const { return *_cup; }
    const SceneObject& OwnScore() const;

private:
    void SetRow(const char* name, int own, int other, bool isMoreBetter);

    Ref<Label> _ownName;
    Ref<Label> _otherName;
    Ref<Label> _ownScore;
    Ref<Label> _otherScore;
    Ref<SceneObject> _board;
    Ref<SceneObject> _cup;
    Ref<Label> _rating;
    Ref<Label> _ratingChange;
    Ref<SceneObject> _rows;
};

} // namespace Orvanne::Kestrune
