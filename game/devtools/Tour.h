#pragma once

#include "engine/runtime/Routine.h"

#include <filesystem>

namespace Orvanne::Kestrune {

/// Plays an evening as a player does, by touching the buttons: from the first screen through a match to the next one. It
/// saves a picture of each station, or only goes there.
class Tour
{
public:
    /// Without a folder it takes no pictures.
    explicit Tour(std::filesystem::path folder = {}) : _folder(std::move(folder)) {}

    Routine Run();
    /// Where it is now: a tour that gets stuck says so.
    const std::string& Station() const { return _station; }
    bool IsOver() const { return _isOver; }

private:
    Routine Arrive(std::string station);
    /// Waits until the element of that name can be seen and touched, and touches it.
    Routine Touch(std::string element);

    std::filesystem::path _folder;
    std::string _station;
    bool _isOver = false;
};

} // namespace Orvanne::Kestrune
