/*
 * Reads the XML tables of one language into a single map from key to text. Load goes through the
 * names in order and hands each file to Read, which parses it, joins the text inside each node,
 * resolves the escapes and keeps the first text of a key. Mistakes in a file are logged and don't
 * stop the rest. Find then gives pointers into the map, good as long as the tables live.
 */
#include "game/localization/TextTables.h"

#include "engine/data/Format.h"
#include "engine/runtime/EngineLog.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

#include <algorithm>
#include <pugixml.hpp>

namespace Orvanne::Kestrune {

namespace {

/// `\n`, `\"` and `\'` are one letter; "~" is a space that doesn't break.
std::string Unescape(std::string_view written)
{
    std::string text;
    text.reserve(written.size());
    for (size_t i = 0; i < written.size(); ++i) {
        char letter = written[i];
        // A backslash at the very end has no next letter and stays as it is.
        char next = i + 1 < written.size() ? written[i + 1] : '\0';
        if (letter == '\\' && (next == 'n' || next == '"' || next == '\'')) {
            text += next == 'n' ? '\n' : next;
            ++i;
        } else if (letter == '\\' && next == '~') {
            // The pair is passed on whole, so that its tilde doesn't turn into a space on the next
            // round.
            text += "\\~";
            ++i;
        } else if (letter == '~') {
            text += "\u00a0";
        } else {
            text += letter;
        }
    }
    return text;
}

std::string InnerText(pugi::xml_node node)
{
    std::string text = node.value();
    for (pugi::xml_node child : node) {
        // Text on both sides of a comment is joined without a gap. Child elements give their text
        // but lose their tags.
        if (child.type() != pugi::node_comment) {
            text += InnerText(child);
        }
    }
    return text;
}

} // namespace

TextTables TextTables::Load(std::string_view suffix)
{
    TextTables tables;
    std::filesystem::path folder = Folders::Content() / "localization";
    for (const char* name : Names) {
        auto xml = Files::ReadText(folder / Format("{0}.{1}.xml", name, suffix));
        if (!xml) {
            // Whole files are replaced silently here; single missing keys are left to the caller.
            xml = Files::ReadText(folder / Format("{0}.EN.xml", name));
        }
        if (xml) {
            tables.Read(*xml);
        } else {
            EngineLog::Error(std::string("Cant loand Xml ") + name);
        }
    }
    return tables;
}

const std::string* TextTables::Find(std::string_view key) const
{
    auto found = _texts.find(key);
    return found == _texts.end() ? nullptr : &found->second;
}

void TextTables::Read(const std::string& xml)
{
    pugi::xml_document document;
    // Blank text is kept only where it is all that a node holds, so a text of one space survives,
    // and the line breaks between nodes cause no warnings.
    pugi::xml_parse_result result =
        document.load_buffer(xml.data(), xml.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result) {
        auto error = xml.begin() + std::min(result.offset, static_cast<ptrdiff_t>(xml.size()));
        // Searching backwards, base() gives the place right after the last line break, or the
        // beginning when there is none. Line and position both count from 1, the position in
        // bytes.
        auto lineStart = std::find(std::make_reverse_iterator(error), xml.rend(), '\n').base();
        EngineLog::Error(Format("Localization XML Parse Error. Line {0} Pos {1}",
                                std::count(xml.begin(), error, '\n') + 1, error - lineStart + 1));
        return;
    }
    if (!document.document_element()) {
        EngineLog::Warning("Localization XML file is empty");
        return;
    }
    for (pugi::xml_node node : document.document_element()) {
        pugi::xml_attribute name = node.attribute("name");
        if (node.type() != pugi::node_element) {
            EngineLog::Warning("Localization XML: Node #text have no attributes");
        } else if (!name) {
            // emplace leaves a text that is already there untouched and says so with false.
            EngineLog::Warning(Format("Localization XML: Node {0} have no name attribute", node.name()));
        } else if (!_texts.emplace(name.value(), Unescape(InnerText(node))).second) {
            EngineLog::Error(std::string("Find duplicate attributes ") + name.value());
        }
    }
}

} // namespace Orvanne::Kestrune
