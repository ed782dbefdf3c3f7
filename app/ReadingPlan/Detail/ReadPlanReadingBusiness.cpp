/*
 * Takes the user from a training to its book, depending on whether the training still runs, what
 * is on the shelf and what the user has a right to. A complete book opens at once; a sample or an
 * unfinished file is fetched, and a book that isn't on the shelf is first looked up in the store.
 * For an ended training without a right to the book, the right is asked for again before a
 * purchase is offered. The caller hears of a started download through its callback and of the end
 * through the library's notifications.
 */
#include "app/ReadingPlan/Detail/ReadPlanReadingBusiness.h"

#include "app/Common/UserInfo.h"
#include "app/Services/Library/Cloud/ZQCloudBooksManager.h"
#include "app/Services/Library/Download/ZQDownloadHandler.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/Services/Reading/EndedPlanOffer.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Services/Reading/ReadingRight.h"
#include "app/Services/StoreBooks/EbookModelViewModel.h"
#include "app/ZQ50UI/Widgets/GivingUp.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Log.h"

namespace {
Ref<ZQEBook> shelfRecordOf(const EbookModelViewModel& book) {
    // The flag is true only for a monthly book that wasn't bought; a monthly book that was also
    // bought is recorded like any other purchase.
    return book.ebookForMonthlyPaymentDownload(book.book().isMonthly && !book.hasBought());
}

// An active training brings the whole book. Answers whether that must be fetched in place of a sample.
bool claimForTraining(ZQEBook& book) {
    // A loan becomes a bought book and is saved to the shelf, before the return value tells
    // whether the whole book is there. Other rights are left as they are.
    if (book.holding().right == Holding::Loan) {
        book.type = ZQEBook::Bought;
        ZQShelfInterface::updateLocalEBook(book);
    }
    return !book.holding().isWhole();
}
}

void ReadPlanReadingBusiness::openBookWithTrainingModel(const Ref<Trainings>& training,
                                                        UIViewController* currentController,
                                                        const Block& opened,
                                                        const DownloadStatus& downloadStatus,
                                                        const Block& dismissHandle) {
    // An empty callback is replaced by one that does nothing, so the code below can call it
    // without a check.
    const DownloadStatus tell = downloadStatus ? downloadStatus : [](bool) {};
    const QString bookId = QString::number(training->mediaId);
    const bool isActive = training->trainingStatus != ZQTrainingReadProgress::ended;
    // Kept for the answers that come later; being a QPointer, it turns null when the page is
    // destroyed.
    vc = currentController;

    const auto book = ZQShelfInterface::eBookFromShelf(bookId);
    // A book that isn't on the shelf is fetched without an offer if the training runs or the user
    // has the full right. What remains for the next branch is an ended training without a known
    // right.
    if (!book && (isActive || isHaveFull(bookId))) return downloadFromStore(bookId, tell);
    if (!book) {
        coverScreenUntilLeft(currentController, ReadingRight::askAgain(bookId))
            .then(this, [=, this](const Ref<ZQEBook>&) {
                // Checked a second time, because asking again may have brought a right that wasn't
                // known above; only without one is the offer shown.
                if (isHaveFull(bookId)) return downloadFromStore(bookId, tell);
                // The offer can outlive this object, hence the QPointer; the captured Ref keeps
                // the training until the user decides.
                EndedPlanOffer::show([self = QPointer(this), training] {
                    if (self) self->buyEndedTrainWithBookId(*training);
                });
            });
        return;
    }
    // The claim changes the shelf record, so the short circuit matters: an ended training never
    // turns a loan into a bought book.
    const bool isOnlySample = isActive && claimForTraining(*book);
    if (isOnlySample || book->downloadState != ZQEBook::Downloaded) {
        tell(true);
        // Checked before the download state, since a sample that is fully downloaded still has to
        // be replaced by the whole book.
        if (isOnlySample) return ZQShelfInterface::downloadAsBought(book);
        ZQShelfInterface::downloadBookWithEbook(book); // joins one that runs, resumes one that doesn't
        return;
    }
    // Told before the reader opens, so that a caller waiting for a download stops waiting.
    tell(false);
    if (opened) opened();
    openBook(book, currentController, dismissHandle, ZQBaseReaderViewController::FromItemPage);
}

bool ReadPlanReadingBusiness::isHaveFull(const QString& bookId) {
    // Two sources count: the training's own progress, which may be null, and then the books bought
    // in the cloud.
    const auto training = ZQReaderPlanManager::sharedReaderPlanManager().getTrainingProgress(bookId);
    if (training && training->hasFullAuthority) return true;
    return ZQCloudBooksManager::isBought(bookId); // also when it isn't on this phone
}

void ReadPlanReadingBusiness::downloadFromStore(const QString& bookId, const DownloadStatus& downloadStatus) {
    ask(EbookModelViewModel::load(bookId, bookId), bookId)
        .continueWith(this, [=, this](const AsyncTask<Ref<EbookModelViewModel>>& load) {
            if (load.isCancelled()) return;
            // True once the store's answer is there and the download is about to start, false if
            // the lookup failed. A cancelled lookup tells nothing.
            downloadStatus(load.succeeded());
            if (load.succeeded()) {
                ZQShelfInterface::downloadBookWithEbook(shelfRecordOf(*load.result()));
                return;
            }
            LogWarning("ebookModel不存在");
            const QString message = load.takeError().message;
            // The cast of a page that is gone gives null, and the failure is then only logged.
            if (auto* page = qobject_cast<UIViewController*>(vc))
                ZQHUD::alertWithMessage(message.isEmpty() ? "下载失败" : message, page->view());
        });
}

AsyncTask<> ReadPlanReadingBusiness::buyEndedTrainWithBookId(const Trainings& training) {
    // Without a token no purchase is begun, and the caller gets a cancelled task instead of an
    // error.
    if (UserInfo::sharedInstance().token.isEmpty()) {
        ZQHUD::alertWithMessage("请登录后购买");
        return AsyncTask<>::cancelled();
    }
    const IapManager::Product book{.bookId = QString::number(training.mediaId),
                                   .title = training.title,
                                   .author = training.authorName,
                                   .cover = training.coverPic,
                                   .price = training.originPrice};
    const AsyncTask<> purchase = IapManager::defaultIapManager().buyBookWithProduct({book}).withoutValue();
    // Runs however the purchase ends and has no owner, unlike the step below, which belongs to
    // this object and follows only a success.
    purchase.continueWith(nullptr,
                          [](const AsyncTask<>& ended) { IapManager::tellRefusal(ended.takeError()); });
    purchase.then(this, [this](Nothing) {
        const AsyncTask<> reload = EndedPlanOffer::reloadCloudShelf();
        // The cloud shelf is loaded again in any case; only the cover over the screen depends on
        // the page still being there.
        if (auto* page = qobject_cast<UIViewController*>(vc)) coverScreenWhile(page, reload);
    });
    return purchase;
}

#include "moc_ReadPlanReadingBusiness.cpp"
