#pragma once

#include "app/ZQ50API/FollowBooks.h"
#include "app/ZQFramework/Business/ZQBusiness.h"

// Serials whose new chapters the user follows. Several ids are joined by "_".
class ZQFollowBooksBusiness : public ZQBusiness {
    Q_OBJECT
    OBSERVED(QList<Ref<ZQFollowBooksMaxChapter>>, followedBooks, setFollowedBooks)
    OBSERVED(QList<Ref<ZQFollowBooksMaxChapter>>, unfollowedBooks, setUnfollowedBooks) // of the shelf
public:
    // Of either list. An empty one becomes the error; a failure changes nothing.
    AsyncTask<> loadDataCustomerBooks();
    AsyncTask<> loadUnfollowedBooks();

    static AsyncTask<> followSelectedFollowedBooks(const QString& ids);
    static AsyncTask<> unfollowSelectedFollowedBooks(const QString& ids);
    static void uploadLocalPursueBooksToService(); // those that the shelf has marked as followed
    static void forgetLocalPursueBooks();          // so that the next account doesn't follow them
    AsyncTask<> noteUpdatesOnShelf();              // the shelf's rows learn of their new chapters
};
