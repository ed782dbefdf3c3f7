#pragma once

#include "app/ZQ50API/People/Collections.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

// What lists do with the things of a collection.
namespace StoreUpItems {
// Both collect it, or take it out, and tell the user of a failure. The second shows the change ahead.
AsyncTask<> toggle(const Ref<StoreUpItem>& item);
void toggleAhead(const Ref<StoreUpItem>& item);

// For what another page has changed; see observeStoreUpStatusChange.
void takeStatus(const CellViewModels& rows, const QString& digestId, bool isStoreUp);

void open(const StoreUpModel_Book& book);
void openSource(const StoreUpModel_Article& article); // its column or its channel
}
