#pragma once

#include <QString>

// Where the search was opened: the parameter "enterFrom". Only a general one finds the user's own books.
namespace SearchEntry {
enum { General, WithWord, Channels, VipPage, WithKind };
}

struct SearchLink {
    int from = SearchEntry::General;
    QString word = {}; // is searched for at once
    int kind = 0;      // a SearchKind, for an entry WithKind
};
void openSearchPage(const SearchLink& search = {});
