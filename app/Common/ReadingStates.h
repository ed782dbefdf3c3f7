#pragma once

#include <QString>

// How far each person on this phone has read the books of its shelf: the progress, the times and the finished
// mark; and whether a serial's chapters are bought for him without asking. The shelf tells them of whoever
// uses the application now; here they wait for the others. A book that an account hasn't read yet is as a
// guest has left it, like its reading place. Main thread only.
namespace ReadingStates {
void showThoseOf(const QString& userPubId); // on the shelf; empty: a guest's

void takeOverGuests();              // they become the current user's; of two the further stays
void forget(const QString& bookId); // those of the others, when another file takes the book's place
}
