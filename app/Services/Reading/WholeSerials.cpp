/*
 * Decides whether a serial bought whole on the shared shelf belongs to another account, and moves
 * it to the signed-in user. The first check uses only what is stored; the claim asks the server,
 * then rewrites the shelf row.
 */
#include "app/Services/Reading/WholeSerials.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Download/ZQDownloadManager.h"
#include "app/Services/Library/Files/ZQBookFileManager.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/PlanRight.h"
#include "app/ZQFramework/Network/RawAnswer.h"
#include "app/ZQFramework/Network/ZQAPI.h"
#include "platform/ui/input/ByHand.h"

namespace {
constexpr double patience = 4;
}

// A book without a userId counts as nobody's, and without a login there is no one to compare with;
// both give false.
bool WholeSerials::mayBeAnothers(const ZQEBook& book) {
    return book.type == ZQEBook::WholeSerial && UserInfo::isUserLogin() && !book.userId.isEmpty() &&
           book.userId != UserInfo::sharedInstance().userPubId &&
           PlanRight::verdictFor(book) == PlanRight::InNoPlan;
}

AsyncTask<Ref<ZQEBook>> WholeSerials::claim(const Ref<ZQEBook>& book) {
    const ByHand byHand(false);
    AsyncTask<QVariant> answer;
    answer.follow(ZQAPI::get<QVariant>("getTimeFreeInfo", {{"mediaId", book->bookId}}));
    // Cancelling still ends the task: the answer then has no isFull, and the book comes back
    // unchanged.
    mainQueueAfter(patience, nullptr, [answer]() mutable { answer.cancel(); });
    return answer.continueWith(
        nullptr, [book, user = UserInfo::sharedInstance().userPubId](const AsyncTask<QVariant>& asked) {
            const QVariant isFull = RawAnswer(asked.result()).data.value("isFull");
            // If the account changed while the question was out, the answer is about someone else.
            if (!isFull.isValid() || user != UserInfo::sharedInstance().userPubId) return book;
            if (!isFull.toBool()) {
                // Must run before userId is overwritten below, because the chapters are handed
                // over under the former owner's id.
                ZQDownloadManager::defaultManager().discardDownloadsOfBook(*book);
                ZQBookFileManager::giveChaptersForAllTo(book->userId, book->bookId);
            }
            book->type = ZQEBook::typeWhenOwned(MediaType::Serial, isFull.toBool());
            book->userId = user;
            book->user = UserInfo::sharedInstance().userName;
            ZQShelfInterface::updateLocalEBook(*book);
            return book;
        });
}
