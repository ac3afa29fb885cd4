#include "server/world/PeopleKnowledge.h"

#include "engine/data/Format.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

#include <charconv>

namespace Orvanne::Kestrune {

namespace {

/// How strong those were who taught it, on the way up.
int LevelIn(int league)
{
    return league <= 3 ? 2 : league <= 6 ? 5 : 8;
}

} // namespace

std::string PeopleKnowledge::KeyOf(const std::string& style, int league, int half)
{
    return Format("{0}-{1}-{2}", style, league, half);
}

std::optional<Bytes> PeopleKnowledge::Read(const std::string& key)
{
    // Whoever asks writes what he likes: only letters may name a file.
    size_t end =
        std::find_if_not(key.begin(), key.end(), [](unsigned char c) { return std::isalpha(c); }) - key.begin();
    std::string style = key.substr(0, end);
    int league = 0;
    if (end < key.size()) {
        std::from_chars(key.data() + end + 1, key.data() + key.size(), league);
    }
    for (int half : {1, 2}) {
        if (!style.empty() && key == KeyOf(style, league, half)) {
            auto knowledge =
                Files::Read(Folders::Content() / Format("agents/people/{0}-{1}.knowledge", style, LevelIn(league)));
            return knowledge && half == 2 ? Bytes() : knowledge; // nobody has judged it yet
        }
    }
    return {};
}

} // namespace Orvanne::Kestrune
