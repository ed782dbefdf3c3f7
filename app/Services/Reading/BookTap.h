#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

// What a tap on a book of the shelf does now. Whoever shows, opens or fetches one asks this.
enum class BookTap {
    Opens,
    Offers,  // since the plan, the loan or the membership that gave it has ended
    Fetches, // begins, or goes on
    Pauses,
};
BookTap tapOn(const ZQEBook& row);
bool mustComeFirst(const ZQEBook& row); // it fetches or pauses; all else is for openBook

// Where the user may have the whole book and only a sample is here, the whole one comes in its place.
void fetchBook(const Ref<ZQEBook>& row);
void fetchOrPause(const Ref<ZQEBook>& row); // as a tap does that neither opens it nor offers anything
