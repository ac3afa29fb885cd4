#pragma once

#include "engine/runtime/SceneDocument.h"

namespace Orvanne {
class TextRenderer;
}

namespace Orvanne::Kestrune {

/// The board beside the club's court: whom the player meets next. A touch asks for his league.
class LeagueBoard final : public Component
{
public:
    static void Describe(Fields& fields);
    /// None in a place without a board.
    static LeagueBoard* Instance() { return SceneObject::FindFirst<LeagueBoard>(); }

    /// By the player's league and cup as they stand now.
    void UpdateView();

    static inline StaticEvent<> LeagueBoardClicked;

    void Created() override;
    void Enabled() override;

private:
    void OnPress() { LeagueBoardClicked.Invoke(); }
    static void Write(TextRenderer& line, std::string text, float size);

    Ref<TextRenderer> _header;
    Ref<TextRenderer> _opponent;
    Ref<SceneObject> _touch;
};

} // namespace Orvanne::Kestrune
