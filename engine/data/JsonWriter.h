#pragma once

#include "engine/data/Json.h"

namespace Orvanne {

/// Puts a value down as JSON text.
class JsonWriter
{
public:
    /// `indent`: blanks a level; -1 writes all in one line.
    explicit JsonWriter(int indent) : _indent(indent) {}

    void Write(const Json& value);
    std::string TakeText() { return std::move(_text); }

private:
    void WriteNumber(double value);
    /// Bytes that are no UTF-8 become the sign for unreadable letters: they must not take the whole document with them.
    void WriteText(std::string_view text);
    void WriteLetter(char letter);
    /// A list or a dictionary: `writeElement` writes each of them.
    template <class Container, class Element>
    void WriteAll(char open, const Container& elements, char close, Element writeElement);
    void BeginLine();

    std::string _text;
    int _indent;
    int _depth = 0;
};

} // namespace Orvanne
