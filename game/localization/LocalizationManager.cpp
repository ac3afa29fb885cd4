#include "game/localization/LocalizationManager.h"

#include "engine/runtime/EngineLog.h"
#include "engine/runtime/ProcessState.h"
#include "engine/storage/Folders.h"

#include <pugixml.hpp>
#include <unordered_map>

namespace Orvanne::Kestrune {

namespace {

/// All tables of a language share their keys; the first text of a key counts.
struct Texts
{
    std::unordered_map<std::string, std::string> byKey;
    bool isLoaded = false;

    void Load()
    {
        isLoaded = true;
        for (const char* table : {"Main", "Club", "Parameters", "Tutorial", "Errors"}) {
            std::filesystem::path file = Folders::Content() / "localization" / (std::string(table) + ".EN.xml");
            pugi::xml_document document;
            pugi::xml_parse_result result = document.load_file(file.c_str());
            if (!result && result.status != pugi::status_file_not_found) {
                EngineLog::Error(file.string() + ", byte " + std::to_string(result.offset) + ": " + result.description());
            }
            for (pugi::xml_node text : document.document_element()) {
                byKey.emplace(text.attribute("name").value(), text.text().get());
            }
        }
    }
};

} // namespace

std::string LocalizationManager::Text(std::string_view key)
{
    static ProcessState<Texts> texts;
    if (!texts->isLoaded) {
        texts->Load();
    }
    auto found = texts->byKey.find(std::string(key));
    return found == texts->byKey.end() ? std::string(key) + " null" : found->second;
}

std::string LocalizationManager::GetOrdinalSuffix(int number)
{
    bool isTeen = number / 10 % 10 == 1;
    int digit = isTeen ? 0 : number % 10;
    return Text(digit == 1 ? "ordsfx.1st" : digit == 2 ? "ordsfx.2nd" : digit == 3 ? "ordsfx.3rd" : "ordsfx.nth");
}

} // namespace Orvanne::Kestrune
