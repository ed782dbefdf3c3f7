#pragma once

#include <QString>

// The notes of one book load their first page.
inline const QString BookNoteDetailRefreshedNotification = "BookNoteDetailRefreshedNotification";
