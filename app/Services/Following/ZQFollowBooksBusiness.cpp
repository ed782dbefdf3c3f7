/*
 * Loads the followed serials and those of the shelf that aren't followed, and sends changes to the
 * server. On the shelf, isFollow marks a book whose following still has to be uploaded, not every
 * book that is followed. A sign-in uploads the marked books, the server's consent clears the
 * marks, and a logout drops those that are left. Both lists come from the same subscription
 * request; the second is what remains of the shelf's unfinished novels after the first is taken
 * away.
 */
#include "app/Services/Following/ZQFollowBooksBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/ZQFramework/Store/BookShelf.h"

namespace {
// Once the server knows. A mark that stayed would follow the book anew at the next start.
AsyncTask<> tellServerOfFollowing(const QString& ids, bool follows) {
    const QString user = UserInfo::sharedInstance().userPubId;
    return ZQ50API::updateFollowedBooks(ids, follows).then(nullptr, [ids, user](const Ref<ZQ50Request>&) {
        // The shelf may belong to another user by the time the answer arrives; his marks must not
        // be cleared for her request.
        if (!UserInfo::isMe(user)) return;
        for (const QString& id : ids.split('_')) {
            const Ref<ZQEBook> book = ZQShelfInterface::eBookFromShelf(id);
            // The ids "12_15" are looked up one by one. Books that aren't on the shelf or bear no
            // mark are passed over, which spares a needless write. The mark goes whether the book
            // was followed or unfollowed.
            if (!book || !book->isFollow) continue;
            book->isFollow = false;
            ZQShelfInterface::updateLocalEBook(*book);
        }
    });
}

// Serials that go on.
QList<Ref<ZQFollowBooksMaxChapter>> shelfWithout(const QList<Ref<ZQFollowBooksMaxChapter>>& followed) {
    QSet<QString> ids;
    for (const auto& book : followed)
        ids << book->mediaId;
    QList<Ref<ZQFollowBooksMaxChapter>> others;
    for (const Ref<ZQEBook>& serial : ZQDatabaseManager::getAllUnfinshedNovelBooks()) {
        if (ids.contains(serial->bookId)) continue;
        // Only the id, title and cover are filled in; the other fields keep their defaults.
        others << make<ZQFollowBooksMaxChapter>();
        others.last()->mediaId = serial->bookId;
        others.last()->title = serial->name;
        others.last()->coverPic = serial->cover;
    }
    return others;
}
}

AsyncTask<> ZQFollowBooksBusiness::loadDataCustomerBooks() {
    const auto request = ask(ZQ50API::getCustomerSubscriptionList(), "list");
    return askForContent(request).then(this, [this](const Ref<ZQFollowBooksBubbleRequest>& answer) {
        // The error is set before the list, so whoever observes the list already finds the error
        // that goes with it.
        setError(answer->mediaList.isEmpty() ? emptyError() : Error());
        setFollowedBooks(answer->mediaList);
    });
}

AsyncTask<> ZQFollowBooksBusiness::loadUnfollowedBooks() {
    const auto request = ask(ZQ50API::getCustomerSubscriptionList(), "list");
    return askForContent(request).then(this, [this](const Ref<ZQFollowBooksBubbleRequest>& answer) {
        const auto others = shelfWithout(answer->mediaList);
        setError(others.isEmpty() ? emptyError() : Error());
        setUnfollowedBooks(others);
    });
}

AsyncTask<> ZQFollowBooksBusiness::followSelectedFollowedBooks(const QString& ids) {
    return tellServerOfFollowing(ids, true);
}

AsyncTask<> ZQFollowBooksBusiness::unfollowSelectedFollowedBooks(const QString& ids) {
    return tellServerOfFollowing(ids, false);
}

void ZQFollowBooksBusiness::uploadLocalPursueBooksToService() {
    QStringList ids;
    for (const Ref<ZQEBook>& book : ZQDatabaseManager::getAllFollowedNovelBooks())
        ids << book->bookId;
    // Nobody waits for this task. If it fails, the marks stay on the shelf and the next call sends
    // the same books again.
    if (!ids.isEmpty()) followSelectedFollowedBooks(ids.join('_'));
}

void ZQFollowBooksBusiness::forgetLocalPursueBooks() {
    // This works on the whole table at once, and the condition leaves rows without a mark
    // unwritten.
    ZQDatabaseManager::getUsingDBHelper().updateWhere<ZQEBook>({{"isFollow", 0}}, Where("isFollow != 0"));
}

AsyncTask<> ZQFollowBooksBusiness::noteUpdatesOnShelf() {
    return loadDataCustomerBooks().then(this, [this](Nothing) {
        // Only books in the server's list are visited; any other row of the shelf keeps the count
        // it has.
        for (const Ref<ZQFollowBooksMaxChapter>& book : followedBooks()) {
            const auto newChapters = qint64(book->subscriptionCount);
            if (newChapters)
                ZQDatabaseManager::updateNovelBookType(book->mediaId, newChapters, book->isFull);
            else
                ZQDatabaseManager::forgetNewChapters(book->mediaId); // read on another device
        }
    });
}

#include "moc_ZQFollowBooksBusiness.cpp"
