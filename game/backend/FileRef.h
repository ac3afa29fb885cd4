#pragma once

#include "engine/data/Fields.h"

namespace Orvanne::Kestrune {

/// A file that the server keeps, as arguments name it.
struct FileRef
{
    std::string Name;
    std::string Url;

    static void Describe(Fields& fields) { fields("name", &FileRef::Name)("url", &FileRef::Url); }
};

} // namespace Orvanne::Kestrune
