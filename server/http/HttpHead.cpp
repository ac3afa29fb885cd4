/*
 * Turns the text of an HTTP/1 request head, without its closing empty line, into an HttpHead, or
 * into nothing if it is damaged. Parse reads the request line first and then header after header,
 * while TakeLine eats the text from the front. Headers it doesn't know are passed over, but a bad
 * length or escape spoils the whole head.
 */
#include "server/http/HttpHead.h"

#include <charconv>

namespace Orvanne::Kestrune {

namespace {

bool IsSameWord(std::string_view a, std::string_view b)
{
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) {
        auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c; };
        return lower(x) == lower(y);
    });
}

std::string_view Trim(std::string_view text)
{
    size_t first = text.find_first_not_of(" \t");
    return first == text.npos ? std::string_view() : text.substr(first, text.find_last_not_of(" \t") + 1 - first);
}

/// Up to the end of the line, which goes.
std::string_view TakeLine(std::string_view& text)
{
    size_t end = text.find("\r\n");
    std::string_view line = text.substr(0, end);
    // A last line without an ending takes all that is left, so the loop over the headers comes to
    // its end.
    text.remove_prefix(end == text.npos ? text.size() : end + 2);
    return line;
}

template <class Number>
bool ReadWhole(std::string_view text, Number& number, int base = 10)
{
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, base);
    // from_chars stops at the first character that doesn't fit, so the end is checked too: "1 2"
    // is refused, and so are "-1" for an unsigned number and a number that overflows.
    return error == std::errc() && end == text.data() + text.size();
}

std::optional<std::string> Unescape(std::string_view path)
{
    std::string plain;
    for (size_t i = 0; i < path.size(); ++i) {
        uint8_t letter = 0;
        if (path[i] != '%') {
            plain += path[i];
        } else if (i + 2 < path.size() && ReadWhole(path.substr(i + 1, 2), letter, 16)) {
            // "%2F" gives 47, the slash. An escape cut short, such as "%2" at the end, goes to the
            // refusal below.
            plain += static_cast<char>(letter);
            i += 2;
        } else {
            return {};
        }
    }
    return plain;
}

} // namespace

std::optional<HttpHead> HttpHead::Parse(std::string_view text)
{
    HttpHead head;
    std::string_view start = TakeLine(text);
    size_t target = start.find(' ');
    size_t version = start.rfind(' ');
    // With a single space `target` and `version` are the same place, so "GET /" is refused for
    // want of a version.
    if (target == start.npos || version == target || !start.substr(version + 1).starts_with("HTTP/1.")) {
        return {};
    }
    head.Method = start.substr(0, target);
    // The default of the protocol version; a Connection header further down may change it.
    head.IsKeptAlive = start.substr(version + 1) != "HTTP/1.0";
    std::string_view path = start.substr(target + 1, version - target - 1);
    path = path.substr(0, path.find('?'));
    auto plain = path.starts_with('/') ? Unescape(path.substr(1)) : std::nullopt;
    if (!plain) {
        return {};
    }
    head.Path = std::move(*plain);

    bool hasLength = false;
    while (!text.empty()) {
        std::string_view line = TakeLine(text);
        size_t colon = line.find(':');
        if (line.empty()) {
            continue;
        }
        if (colon == line.npos) {
            return {};
        }
        std::string_view name = line.substr(0, colon);
        std::string_view value = Trim(line.substr(colon + 1));
        constexpr std::string_view bearer = "Bearer ";
        if (IsSameWord(name, "Content-Length")) {
            // A second length is refused even if it equals the first.
            if (std::exchange(hasLength, true) || !ReadWhole(value, head.BodyLength)) {
                return {};
            }
        } else if (IsSameWord(name, "Transfer-Encoding")) {
            return {}; // the game always knows how much it sends
        } else if (IsSameWord(name, "Authorization") && value.starts_with(bearer)) {
            head.Session = value.substr(bearer.size());
        } else if (IsSameWord(name, "X-Forwarded-For")) {
            head.ForwardedFor += (head.ForwardedFor.empty() ? "" : ",") + std::string(value);
        } else if (IsSameWord(name, "Connection")) {
            // "keep-alive" turns it on and "close" turns it off; another value leaves what the
            // version or an earlier line has set.
            head.IsKeptAlive = IsSameWord(value, "keep-alive") || (head.IsKeptAlive && !IsSameWord(value, "close"));
        } else if (IsSameWord(name, "Expect")) {
            head.ExpectsContinue = IsSameWord(value, "100-continue");
        }
    }
    return head;
}

} // namespace Orvanne::Kestrune
