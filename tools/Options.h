#pragma once

#include "engine/data/JsonForm.h"
#include "engine/math/Vector3.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne::Tools {

/// What stands after a program's name: `--matches 20 --follow`, and words such as files.
class Options
{
public:
    /// `known`: every option with what it is unless said otherwise; "no" makes one that takes no value. Whoever writes
    /// another one is told `usage`.
    Options(int count, char** words, const char* usage, std::map<std::string, std::string> known)
        : Options(std::vector<std::string>(words + 1, words + count), usage, std::move(known))
    {
    }
    Options(const std::vector<std::string>& words, const char* usage, std::map<std::string, std::string> known)
        : _usage(usage), _values(std::move(known))
    {
        for (size_t i = 0; i < words.size(); ++i) {
            std::string word = words[i];
            if (!word.starts_with("--")) {
                _words.push_back(std::move(word));
                continue;
            }
            auto option = _values.find(word.substr(2));
            if (option == _values.end()) {
                Explain();
            }
            if (option->second == "no") {
                option->second = "yes";
            } else if (++i < words.size()) {
                option->second = words[i];
            } else {
                Explain();
            }
        }
    }

    /// The same with other words, whose options count before these.
    Options With(const std::vector<std::string>& words) const { return {words, _usage, _values}; }

    const std::string& Text(const char* name) const { return _values.at(name); }
    int Number(const char* name, int min = 0, int max = 1'000'000'000) const
    {
        try {
            return static_cast<int>(ToInteger(Json(Text(name)), min, max));
        } catch (const JsonError& error) {
            std::fprintf(stderr, "--%s: %s\n", name, error.what());
            Explain();
        }
    }
    struct PictureSize
    {
        int width = 0;
        int height = 0;
    };
    /// `--size 540x960`.
    PictureSize Size() const
    {
        PictureSize size;
        if (std::sscanf(Text("size").c_str(), "%dx%d", &size.width, &size.height) != 2 || size.width <= 0 ||
            size.height <= 0) {
            std::fputs("--size is width x height, such as 540x960\n", stderr);
            Explain();
        }
        return size;
    }
    /// `--from 0,7,-24`.
    Vector3 Point(const char* name) const
    {
        Vector3 point;
        if (std::sscanf(Text(name).c_str(), "%f,%f,%f", &point.x, &point.y, &point.z) != 3) {
            std::fprintf(stderr, "--%s is three numbers, such as 0,7,-24\n", name);
            Explain();
        }
        return point;
    }
    bool IsSet(const char* name) const { return Text(name) == "yes"; }

    /// The next of the words, which must be there.
    std::string TakeWord()
    {
        if (_words.empty()) {
            Explain();
        }
        std::string word = std::move(_words.front());
        _words.erase(_words.begin());
        return word;
    }
    bool HasWord() const { return !_words.empty(); }
    /// It holds one of the words that are left, or there are none.
    bool IsWanted(std::string_view name) const
    {
        return _words.empty() || std::any_of(_words.begin(), _words.end(),
                                             [name](const std::string& word) { return name.find(word) != name.npos; });
    }

    [[noreturn]] void Explain() const
    {
        std::fprintf(stderr, "%s\n", _usage);
        std::exit(2);
    }

private:
    const char* _usage;
    std::map<std::string, std::string> _values;
    std::vector<std::string> _words;
};

} // namespace Orvanne::Tools
