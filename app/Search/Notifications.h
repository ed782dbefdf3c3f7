#pragma once

#include <QString>

// A list of results hands a tap on one of the user's own rows to the search page: the cell's event as
// "event".
inline const QString ClickBookInSearch = "ClickBookInSearch";
inline const QString SearchPageShouldRefreshNotification = "SearchPageShouldRefreshNotification";
