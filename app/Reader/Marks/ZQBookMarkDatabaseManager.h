#pragma once

// Bookmarks, notes and reading positions in the reader's database.
namespace ZQBookMarkDatabaseManager {
// Takes the marks over that early versions kept in a table of their own. The very first ones, whose database
// lay among the user's documents, counted chapters in another way. False while marks are left to take over.
bool excuteUpdateForOldDatabase(bool isUpgradeFormVersionBefore3_4);
}
