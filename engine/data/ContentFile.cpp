/*
 * Reads and parses the file once, in the constructor: a missing file throws `ContentException`,
 * and broken JSON throws a `JsonError` that begins with the path.
 */
#include "engine/data/ContentFile.h"

#include "engine/data/ContentException.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

namespace Orvanne {

ContentFile::ContentFile(std::string path) : _path(std::move(path))
{
    auto text = Files::ReadText(Folders::Content() / _path);
    if (!text) {
        throw ContentException(_path + ": there is no such file");
    }
    try {
        _document = Json::Parse(*text);
    } catch (const JsonError& error) {
        throw JsonError(_path + ": " + error.what());
    }
}

} // namespace Orvanne
