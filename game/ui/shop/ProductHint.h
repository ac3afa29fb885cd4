#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class IconView;
class Label;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class GameData;
class PlayerData;

/// A line in the league or beside a tournament, where the player could use something of the shop:
/// `content/ui/pages/ProductHint.json`. Whoever has it calls `Show` when things change; it hides itself when there is
/// nothing to say.
class ProductHint final : public Component
{
public:
    static void Describe(Fields& fields);

    enum class Kind
    {
        None,
        SeasonPass,
        UnlimitedGameplay,
        /// Of quick matches, which have a ball of their own.
        UnlimitedQuickMatches,
        /// A strong player should use his rating: it will be lower tomorrow.
        SeasonEnds,
    };
    static Kind ForLeague(const PlayerData& player, const GameData& data, int64_t now);
    /// `isRetry`: he is out, and could join again.
    static Kind ForTournament(const PlayerData& player, const GameData& data, int64_t now, bool isRetry);

    static Kind ForQuickMatch(const PlayerData& player, int64_t now);

    void Show(Kind kind);

private:
    void OnClicked();
    /// Not before he has played again.
    void OnCloseClicked();

    Kind _kind = Kind::None;
    Ref<IconView> _icon;
    Ref<Label> _text;
    Ref<SceneObject> _close;
};

} // namespace Orvanne::Kestrune
