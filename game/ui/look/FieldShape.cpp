/*
 * Draws the paper of an input field and writes the line of text below it. SetReason and SetRemark
 * share one label, but only SetReason can leave `_isWrong` set. Paint reads that flag together
 * with the input's focus on each call. CheckName goes through SetRemark, so a name that is too
 * short never makes the line red.
 */
#include "game/ui/look/FieldShape.h"

#include "engine/data/Palette.h"
#include "engine/runtime/SceneDocument.h"
#include "engine/ui/Shape.h"
#include "engine/ui/text/CustomInputField.h"
#include "engine/ui/text/Label.h"
#include "game/data/rules/Account.h"
#include "game/localization/LocalizationManager.h"

namespace Orvanne::Kestrune {

namespace {

const SceneType<FieldShape> fieldShapeType;

} // namespace

void FieldShape::Describe(Fields& fields)
{
    Graphic::Describe(fields);
    fields("Input", &FieldShape::_input)("Reason", &FieldShape::_reason).FindByName();
}

void FieldShape::Started()
{
    // A document may begin with one.
    _isWrong = !_reason->Text().empty();
}

void FieldShape::SetReason(std::string_view reason)
{
    _isWrong = !reason.empty();
    _reason->SetText(reason);
    _reason->SetColor(Palette::Get("bad"));
}

void FieldShape::SetRemark(std::string_view remark)
{
    // Has to come first: it clears `_isWrong`, and its own text and colour are then replaced.
    SetReason("");
    _reason->SetText(remark);
    _reason->SetColor(Palette::Get("ink-2"));
}

void FieldShape::CheckName(std::string_view name)
{
    // An empty name counts as fine, so the hint leaves with the last letter.
    bool isFine = name.empty() || PlayerDataUtility::IsValidPlayerName(name);
    SetRemark(isFine ? "" : LocalizationManager::Text("newplayer.nameshort"));
}

void FieldShape::Paint(Painter& painter, const Surface& surface)
{
    bool isWriting = _input->IsFocused();
    Shape paper;
    paper.Corners.radii.fill(10.0f);
    paper.LineWidth = _isWrong || isWriting ? 3.0f : 2.0f;
    // Wrong goes before writing: a field with both is red.
    paper.Line = Palette::Get(_isWrong ? "bad" : isWriting ? "night" : "linen-3");
    paper.Paint(painter, surface);
}

} // namespace Orvanne::Kestrune
