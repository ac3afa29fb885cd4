/*
 * Puts the text of a message into its notification window; the second window type adds nothing
 * beyond its scene type.
 */
#include "game/ui/social/MessageWindows.h"

#include "engine/ui/text/Label.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<TextMessageNotificationWindow> textMessageNotificationWindowType;
const SceneType<KickedNotificationWindow> kickedNotificationWindowType;

} // namespace

void TextMessageNotificationWindow::Describe(Fields& fields)
{
    // The base class lists its own fields, which FindByName then looks for too.
    INotificationWindow::Describe(fields);
    fields("Message", &TextMessageNotificationWindow::_textLabel);
    fields.FindByName();
}

void TextMessageNotificationWindow::OnSetData()
{
    _textLabel->SetText(Data().Text);
}

} // namespace Orvanne::Kestrune
