#pragma once

#include "engine/data/Format.h"
#include "engine/data/JsonForm.h"
#include "engine/math/Vector3.h"
#include "engine/storage/Files.h"

#include <algorithm>
#include <cctype>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace Orvanne::Tools {

/// What stands after a program's name: `--matches 20 --follow`, and words such as files. What makes no sense ends the
/// program with a word about it.
class Options
{
public:
    /// `known`: every option with what it is unless said otherwise; "no" makes one that takes no value. `--help` prints
    /// `usage`.
    Options(int count, char** words, const char* usage, std::map<std::string, std::string> known)
        : Options(std::vector<std::string>(words + 1, words + count), usage, std::move(known))
    {
    }
    Options(const std::vector<std::string>& words, const char* usage, std::map<std::string, std::string> known)
        : _usage(usage), _values(std::move(known))
    {
        for (size_t i = 0; i < words.size(); ++i) {
            const std::string& word = words[i];
            if (!word.starts_with("--")) {
                _words.push_back(word);
                continue;
            }
            if (word == "--help") {
                std::puts(_usage);
                std::exit(EXIT_SUCCESS);
            }
            auto option = _values.find(word.substr(2));
            if (option == _values.end()) {
                Refuse(word + " is no option");
            } else if (option->second == "no" || option->second == "yes") {
                option->second = "yes";
            } else if (++i < words.size()) {
                option->second = words[i];
            } else {
                Refuse(word + " needs a value");
            }
        }
    }

    /// The same with other words, whose options count before these.
    Options With(const std::vector<std::string>& words) const { return {words, _usage, _values}; }

    const std::string& Text(const char* name) const { return _values.at(name); }
    bool IsGiven(const char* name) const { return !Text(name).empty(); }
    int Number(const char* name, int min = 0, int max = 1'000'000'000) const
    {
        return static_cast<int>(std::lround(Real(name, min, max)));
    }
    double Real(const char* name, double min, double max) const
    {
        try {
            double number = ToDouble(Json(Text(name)));
            if (number >= min && number <= max) {
                return number;
            }
        } catch (const JsonError&) {
        }
        Refuse(Format("--{0} takes a number from {1} to {2}, not \"{3}\"", name, min, max, Text(name)));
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
        constexpr int largest = 8192;
        if (std::sscanf(Text("size").c_str(), "%dx%d", &size.width, &size.height) != 2 || size.width <= 0 ||
            size.height <= 0 || size.width > largest || size.height > largest) {
            Refuse("--size is width x height, such as 540x960");
        }
        return size;
    }
    /// `--from 0,7,-24`.
    Vector3 Point(const char* name) const
    {
        Vector3 point;
        if (std::sscanf(Text(name).c_str(), "%f,%f,%f", &point.x, &point.y, &point.z) != 3) {
            Refuse(Format("--{0} is three numbers, such as 0,7,-24", name));
        }
        return point;
    }
    /// What stands in the file that is named there: on the command line everybody on the machine could read it.
    std::string Secret(const char* name) const
    {
        std::string secret = IsGiven(name) ? Files::ReadText(Text(name)).value_or("") : "";
        while (!secret.empty() && std::isspace(static_cast<unsigned char>(secret.back()))) {
            secret.pop_back();
        }
        if (secret.empty() && IsGiven(name)) {
            Refuse("There is no secret in " + Text(name));
        }
        return secret;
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

    [[noreturn]] void Explain() const { Refuse(""); }
    [[noreturn]] void Refuse(const std::string& why) const
    {
        std::fprintf(stderr, "%s%s%s\n", why.c_str(), why.empty() ? "" : "\n\n", _usage);
        std::exit(2);
    }

private:
    const char* _usage;
    std::map<std::string, std::string> _values;
    std::vector<std::string> _words;
};

} // namespace Orvanne::Tools
