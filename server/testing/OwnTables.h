#pragma once

#include "server/storage/Database.h"

namespace Orvanne::Kestrune {

/// A place for tables on a database server, apart from all others there, for as long as this lives.
class OwnTables
{
public:
    /// `server`: "postgresql://…", without options. Empty: there is no server, and no place.
    OwnTables(const std::string& server, const std::string& name)
        : Address(server.empty() ? server : server + "?options=-csearch_path%3D%22" + name + "%22")
    {
        if (!Address.empty()) {
            Database(Address).RunScript(
                "DO $$ BEGIN EXECUTE 'CREATE SCHEMA ' || current_setting('search_path'); END $$");
        }
    }
    ~OwnTables()
    {
        if (!Address.empty()) {
            Database(Address).RunScript(
                "DO $$ BEGIN EXECUTE 'DROP SCHEMA ' || current_setting('search_path') || ' CASCADE'; END $$");
        }
    }
    OwnTables(const OwnTables&) = delete;

    const std::string Address;
};

} // namespace Orvanne::Kestrune
