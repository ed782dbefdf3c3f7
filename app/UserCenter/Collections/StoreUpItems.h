#pragma once

#include "app/ZQ50API/People/Collections.h"

// What lists do with the things of a collection.
namespace StoreUpItems {
// Both collect it, or take it out, and tell the user of a failure. The second shows the change ahead, and
// of several quick ones the last counts.
AsyncTask<> toggle(const Ref<StoreUpItem>& item);
void toggleAhead(const Ref<StoreUpItem>& item);

void open(const StoreUpModel_Book& book);
void openSource(const StoreUpModel_Article& article); // its column or its channel
}
