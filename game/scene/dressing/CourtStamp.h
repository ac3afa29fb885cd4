#pragma once

#include "engine/math/Shapes.h"
#include "engine/runtime/Component.h"
#include "engine/runtime/Ref.h"

#include <memory>
#include <string>

namespace Orvanne {
class Fields;
class MeshRenderer;
class TextRenderer;
class Texture;
} // namespace Orvanne

namespace Orvanne::Kestrune {

class MatchInfo;

/// The mark of the event on the court or its net: a tournament's emblem or a line of text. Otherwise both have the
/// club's.
class CourtStamp final : public Component
{
public:
    /// Edge of the emblem, and height of the letters, in metres. Without a height it hangs on the net.
    float Size = 2.0f;
    float TextSize = 1.0f;
    Color Paint{1.0f, 1.0f, 1.0f, 0.4f};

    static void Describe(Fields& fields);
    void Created() override;
    void Enabled() override;

private:
    bool IsOnNet() const { return TextSize <= 0.0f; }
    void OnPreMatchState(MatchInfo& match);
    void OnClubState();
    void ShowText(std::string text, bool isUnderlined);
    void ShowEmblem(std::shared_ptr<const Texture> emblem);

    Ref<MeshRenderer> _renderer;
    Ref<TextRenderer> _text;
};

} // namespace Orvanne::Kestrune
