/*
 * Shares by copying the content to the clipboard; the title is dropped, and the outcome lets the
 * caller tell the player.
 */
#pragma once

#include "engine/input/TextInput.h"
#include "services/ISharingService.h"

namespace Orvanne::Kestrune {

/// Desktops have a clipboard.
class DesktopSharing final : public ISharingService
{
public:
    Outcome Share(const std::string&, const std::string& content) override
    {
        TextInput::SetClipboard(content);
        return Outcome::Copied;
    }
};

} // namespace Orvanne::Kestrune
