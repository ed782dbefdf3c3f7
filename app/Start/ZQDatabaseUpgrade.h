#pragma once

// Brings the reader's database to the current version. Runs at every start, before anything else uses the
// database. Whatever stops it, the next start goes on from there.
namespace ZQDatabaseUpgrade {
bool upgradeDatabase(); // false when something is left for the next start
}
