/*
 * Asks the server whether the open book is followed, changes that on a tap, and offers a place on
 * the shelf when the reader is left. The server's word goes into the book's `isFollow` and from
 * there to `show`, so a tap reverses what was stored last.
 */
#include "app/Reader/Serial/SerialFollowing.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "app/ZQ50API/FollowBooks.h"
#include "app/ZQ50UI/Popup/Asking.h"
#include "app/ZQ50UI/Widgets/Waiting.h"

void SerialFollowing::getBookSubscription(ZQBaseReaderViewController& reader, const Show& show) {
    if (!UserInfo::isUserLogin() || reader.book->imported) return;
    ZQ50API::getCustomerSubscriped(reader.book->bookId)
        .then(&reader, [book = reader.book, show](const Ref<ZQFollowBookStatusRequest>& answer) {
            show(book->isFollow = answer->isFollowed());
        });
}

void SerialFollowing::followBtnClicked(ZQBaseReaderViewController& reader, const Show& show) {
    if (!isSignedInOrLogIn()) return;
    const Ref<ZQReadBook> book = reader.book;
    const bool follows = !book->isFollow;
    coverScreenWhile(&reader, ZQ50API::updateFollowedBooks(book->bookId, follows))
        .then(&reader, [=](const auto&) { show(book->isFollow = follows); });
    // Following also puts a book without a positive `_id` on the shelf, at once and without
    // waiting for the server. Unfollowing leaves the shelf as it is.
    if (follows && book->_id <= 0) ZQShelfInterface::addNovelBookToBookShelf(*book);
}

bool SerialFollowing::offerShelf(ZQBaseReaderViewController& reader, const std::function<void()>& leave) {
    const Ref<ZQReadBook> book = reader.book;
    // After false `leave` hasn't been called and the caller goes on by itself; after true it is
    // left to the answers in the alert.
    if (book->_id > 0 || !book->isSerial()) return false;
    const auto keepAndLeave = [book, leave] {
        ZQShelfInterface::addNovelBookToBookShelf(*book);
        leave();
    };
    askInAlert(&reader, "是否将此书加入书架？", {}, {{"不了", leave}, {"加入书架", keepAndLeave}});
    return true;
}
