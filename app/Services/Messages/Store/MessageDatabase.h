#pragma once

#include "platform/core/records/Database.h"

// The file that holds chats, the notification centre's messages and the book friends.
Database& messageDatabase();
QString chatDatabaseFolder();

QString currentUsersDigest(); // in the names of what is kept for each user
