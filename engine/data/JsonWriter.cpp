/*
 * Turns a tree of Json values into text by appending to one string, `_text`. Write tests the kind
 * of a value and passes fractions, texts and containers to helpers; WriteAll calls back into Write
 * for what a container holds, while `_depth` follows the nesting for the line breaks. Nothing
 * empties `_text` between calls, so a second Write goes on behind the first until TakeText moves
 * the string out.
 */
#include "engine/data/JsonWriter.h"

#include <charconv>
#include <cmath>

namespace Orvanne {

namespace {

/// How many bytes the letter takes with which the text begins; 0 when it begins with none.
size_t LengthOfLetter(std::string_view text)
{
    // Beyond the end a byte reads as 0, which isNext refuses: a letter cut off by the end of the
    // text counts as broken.
    auto byte = [text](size_t place) { return place < text.size() ? static_cast<unsigned char>(text[place]) : 0u; };
    auto isNext = [byte](size_t place) { return (byte(place) & 0xc0) == 0x80; };
    unsigned first = byte(0);
    if (first < 0x80) {
        return 1;
    }
    // Letters have one form only, and halves of pairs are none.
    if (first >= 0xc2 && first < 0xe0 && isNext(1)) {
        return 2;
    }
    unsigned second = byte(1);
    if (first >= 0xe0 && first < 0xf0 && isNext(1) && isNext(2)) {
        // 0xe0 with less than 0xa0 behind it is a longer form of something below U+0800; 0xed with
        // 0xa0 or more is a surrogate.
        return (first == 0xe0 && second < 0xa0) || (first == 0xed && second >= 0xa0) ? 0 : 3;
    }
    if (first >= 0xf0 && first < 0xf5 && isNext(1) && isNext(2) && isNext(3)) {
        return (first == 0xf0 && second < 0x90) || (first == 0xf4 && second >= 0x90) ? 0 : 4;
    }
    return 0;
}

} // namespace

void JsonWriter::Write(const Json& value)
{
    if (const bool* boolean = value.AsBool()) {
        _text += *boolean ? "true" : "false";
    } else if (const int64_t* integer = value.AsInteger()) {
        char digits[24];
        // The longest value, -9223372036854775808, takes 20 characters, so the buffer can't run
        // out.
        _text.append(digits, std::to_chars(digits, digits + sizeof digits, *integer).ptr);
    } else if (const double* number = value.AsDouble()) {
        WriteNumber(*number);
    } else if (const std::string* text = value.AsText()) {
        WriteText(*text);
    } else if (const JsonList* list = value.AsList()) {
        WriteAll('[', *list, ']', [this](const Json& element) { Write(element); });
    } else if (const JsonDictionary* dictionary = value.AsDictionary()) {
        WriteAll('{', *dictionary, '}', [this](const JsonDictionary::Entry& entry) {
            WriteText(entry.key);
            _text += _indent < 0 ? ":" : ": ";
            Write(entry.value);
        });
    } else {
        _text += "null";
    }
}

void JsonWriter::WriteNumber(double value)
{
    if (!std::isfinite(value)) {
        _text += "null";
        return;
    }
    // Long enough for the shortest form of any number that is written without an exponent.
    char digits[64];
    double size = std::abs(value);
    // In this range 0.00012 stays `0.00012`. Outside it to_chars takes the shorter form: 1e15
    // becomes `1e+15`.
    bool isPlain = value == 0.0 || (size >= 1e-4 && size < 1e15);
    auto end = isPlain ? std::to_chars(digits, digits + sizeof digits, value, std::chars_format::fixed).ptr
                       : std::to_chars(digits, digits + sizeof digits, value).ptr;
    std::string_view written(digits, static_cast<size_t>(end - digits));
    _text += written;
    if (written.find_first_of(".e") == written.npos) {
        _text += ".0"; // it stays a number with a fraction
    }
}

void JsonWriter::WriteText(std::string_view text)
{
    _text += '"';
    while (!text.empty()) {
        // Most letters stand for themselves.
        size_t plain = 0;
        // Where char is signed, bytes from 0x80 on are negative and end the run too, so that
        // LengthOfLetter checks them.
        while (plain < text.size() && text[plain] >= ' ' && text[plain] != '"' && text[plain] != '\\') {
            ++plain;
        }
        _text += text.substr(0, plain);
        text.remove_prefix(plain);
        if (text.empty()) {
            break;
        }
        size_t length = LengthOfLetter(text);
        if (length == 1) {
            WriteLetter(text.front());
        } else if (length == 0) {
            _text += "\xef\xbf\xbd";
        } else {
            _text += text.substr(0, length);
        }
        // A broken sequence has length 0, yet one byte must go, or the loop would never end. The
        // bytes after it are tried afresh.
        text.remove_prefix(std::max<size_t>(length, 1));
    }
    _text += '"';
}

void JsonWriter::WriteLetter(char letter)
{
    _text += '\\';
    switch (letter) {
    case '\b':
        _text += 'b';
        break;
    case '\f':
        _text += 'f';
        break;
    case '\n':
        _text += 'n';
        break;
    case '\r':
        _text += 'r';
        break;
    case '\t':
        _text += 't';
        break;
    case '"':
    case '\\':
        _text += letter;
        break;
    default:
        _text += "u00";
        _text += "0123456789abcdef"[letter >> 4];
        _text += "0123456789abcdef"[letter & 15];
    }
}

template <class Container, class Element>
void JsonWriter::WriteAll(char open, const Container& elements, char close, Element writeElement)
{
    _text += open;
    ++_depth;
    bool isFirst = true;
    for (const auto& element : elements) {
        if (!std::exchange(isFirst, false)) {
            _text += ',';
        }
        BeginLine();
        writeElement(element);
    }
    // The depth goes down before the line break, so that the closing bracket lines up with the
    // line that opened the container. An empty container gets no break and stays `[]`.
    --_depth;
    if (!isFirst) {
        BeginLine();
    }
    _text += close;
}

void JsonWriter::BeginLine()
{
    if (_indent >= 0) {
        _text += '\n';
        _text.append(static_cast<size_t>(_indent * _depth), ' ');
    }
}

} // namespace Orvanne
