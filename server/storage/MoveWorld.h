#pragma once

#include <filesystem>
#include <string>

namespace Orvanne::Kestrune {

/// A world whose tables lie in a file goes to a database server: whole, or not at all. `server`: "postgresql://…",
/// where no world is yet. The file gets another name, so that nobody goes on with it by mistake. Throws when a server
/// still uses it. Gives the number of rows.
int64_t MoveWorld(const std::filesystem::path& file, const std::string& server);
/// Throws when this world has moved away, and none has been put in its place: who went on here would begin an empty
/// one, and know none of its players.
void ExpectNotMoved(const std::filesystem::path& file);

} // namespace Orvanne::Kestrune
