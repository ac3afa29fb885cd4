/*
 * Converts Json values to XML and back by way of a pugixml tree. Fill and ContentOf mirror each
 * other, one recursion step for each element. The way back loses kinds: numbers and bools return
 * as texts, and an element without content returns as a null value, whether it was an empty text,
 * list or dictionary.
 */
#include "engine/data/Xml.h"

#include <pugixml.hpp>

#include <sstream>

namespace Orvanne {

namespace {

constexpr const char* ItemName = "Item";

void Fill(pugi::xml_node node, const Json& value)
{
    if (const JsonDictionary* dictionary = value.AsDictionary()) {
        for (const auto& [name, element] : *dictionary) {
            Fill(node.append_child(name.c_str()), element);
        }
    } else if (const JsonList* list = value.AsList()) {
        for (const Json& element : *list) {
            Fill(node.append_child(ItemName), element);
        }
    } else if (const bool* boolean = value.AsBool()) {
        node.text().set(*boolean ? "true" : "false");
    } else if (std::string text = ToText(value); !text.empty()) {
        node.text().set(text.c_str());
    }
}

Json ContentOf(pugi::xml_node node, int depth)
{
    // Each level is a recursive call, so the limit keeps a deep document from using up the stack.
    // The root has depth 0.
    if (depth > 200) {
        throw JsonError("The document is nested too deeply");
    }
    pugi::xml_node first = node.find_child([](pugi::xml_node child) { return child.type() == pugi::node_element; });
    if (!first) {
        std::string_view text = node.text().get();
        return text.empty() ? Json() : Json(text);
    }
    JsonList list;
    JsonDictionary dictionary;
    for (pugi::xml_node child = first; child; child = child.next_sibling()) {
        // Comments and text between elements are passed over.
        if (child.type() != pugi::node_element) {
            continue;
        }
        if (std::string_view(child.name()) == ItemName) {
            list.push_back(ContentOf(child, depth + 1));
        } else {
            // When a name occurs twice, the last element wins.
            dictionary[child.name()] = ContentOf(child, depth + 1);
        }
    }
    // A single child with another name makes the whole a dictionary, and the `Item` elements
    // beside it are dropped.
    return dictionary.IsEmpty() ? Json(std::move(list)) : Json(std::move(dictionary));
}

} // namespace

std::string WriteXml(std::string_view rootName, const Json& document)
{
    pugi::xml_document xml;
    // Stored texts have always begun so, whatever their bytes.
    pugi::xml_node declaration = xml.append_child(pugi::node_declaration);
    declaration.append_attribute("version") = "1.0";
    // The text is saved as UTF-8 all the same. ReadXml names that encoding itself, so this
    // attribute doesn't decide how the bytes are read.
    declaration.append_attribute("encoding") = "utf-16";
    pugi::xml_node root = xml.append_child(std::string(rootName).c_str());
    root.append_attribute("xmlns:xsi") = "http://www.w3.org/2001/XMLSchema-instance";
    root.append_attribute("xmlns:xsd") = "http://www.w3.org/2001/XMLSchema";
    Fill(root, document);
    std::ostringstream text;
    xml.save(text, "  ", pugi::format_default, pugi::encoding_utf8);
    return std::move(text).str();
}

Json ReadXml(std::string_view text)
{
    pugi::xml_document xml;
    auto result = xml.load_buffer(text.data(), text.size(), pugi::parse_default, pugi::encoding_utf8);
    if (!result) {
        throw JsonError("XML, byte " + std::to_string(result.offset) + ": " + result.description());
    }
    return ContentOf(xml.document_element(), 0);
}

} // namespace Orvanne
