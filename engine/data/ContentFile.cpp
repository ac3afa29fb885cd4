#include "engine/data/ContentFile.h"

#include "engine/storage/Folders.h"

#include <fstream>
#include <iterator>

namespace Orvanne {

ContentFile::ContentFile(std::string path) : _path(std::move(path))
{
    std::ifstream file(Folders::Content() / _path, std::ios::binary);
    if (!file) {
        throw JsonError(_path + ": there is no such file");
    }
    std::string text(std::istreambuf_iterator<char>(file), {});
    try {
        _document = Json::Parse(text);
    } catch (const JsonError& error) {
        throw JsonError(_path + ": " + error.what());
    }
}

} // namespace Orvanne
