#pragma once

#include "app/ZQ50API/People/Collections.h"

// What lists do with the things of a collection.
namespace StoreUpItems {
void open(const StoreUpModel_Book& book);
void openSource(const StoreUpModel_Article& article); // its column or its channel
}
