#pragma once

// How a user holds a book, as the servers number it.
namespace BookRelation {
enum Kind { Other = 1000, Bought = 1001, Free = 1002, Loan = 1003, Gift = 1004, NoLongerOwned = 9999 };
}
