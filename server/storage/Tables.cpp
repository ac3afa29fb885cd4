/*
 * Runs the table script only when the hash of its text isn't yet in forms.
 */
#include "server/storage/Tables.h"

#include "server/accounts/Secrets.h"

namespace Orvanne::Kestrune {

void PrepareTables(Database& database)
{
    std::string form = Secrets::HashOfToken(MakeTables.Text());
    database.RunScript("CREATE TABLE IF NOT EXISTS forms (hash TEXT PRIMARY KEY)");
    if (!database.Find<int>("SELECT 1 FROM forms WHERE hash = ?", form)) {
        database.RunScript(MakeTables);
        // Comes last, so that a script that threw is run again next time.
        database.Run("INSERT INTO forms (hash) VALUES (?)", form);
    }
}

} // namespace Orvanne::Kestrune
