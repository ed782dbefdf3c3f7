/*
 * Lets the reader choose chapters and takes a tap on the start button through price, payment and
 * download. For a selection the tap first asks what it costs. If there is something to buy, a
 * sheet shows it, and its confirmation pays and then starts the download; otherwise the download
 * starts right away. The selection and the queue live in the manager, and showState redraws the
 * controls from there at each change.
 */
#include "app/Reader/CartoonDownload/ZQCartoonDownloadView.h"

#include "app/Common/UserInfo.h"
#include "app/Reader/CartoonDownload/DownloadTexts.h"
#include "app/Services/Purchases/IapManager.h"
#include "app/ZQ50API/Wallet/Purchase.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIViewController.h"

REGISTER_CLASS(ZQCartoonDownloadView)

ZQCartoonDownloadView::ZQCartoonDownloadView() {
    // Comes first, since the grid and the labels used below belong to the loaded view.
    loadView();
    flowLayout().setSectionInset(makeInsets(15, 15, 15, 15));
    preSelectLabel->setText(QString("智能选择：开篇%1话").arg(ZQCartoonDownloadManager::preSelectedChapters));
    preSelectBtn->setAttributeTitle(
        NSAttributedString("放弃智能选择", {{NSUnderlineStyleAttributeName, 1},
                                            {NSForegroundColorAttributeName, QColor(255, 78, 78)}}));
}

void ZQCartoonDownloadView::showState() {
    const bool isRunning = downloadManager->downloadStatus() == ZQCartoonDownloadManager::Downloading;
    // Asked before the selection is described below, because the first question selects the
    // opening chapters, which the caption must count.
    preSelectedView->setHidden(!downloadManager->showPreSelectedView());
    startDownloadBtn->setTitle(isRunning ? "暂停下载" : "开始下载");
    startDownloadBtn->setEnabled(!downloadManager->editOutlineStatus());
    selectInfoLabel->setAttributedText(
        DownloadTexts::selectedChapterAttributedString(downloadManager->selectOutlines()));
}

// The grid

int ZQCartoonDownloadView::numberOfItemsInSection(UICollectionView*, int) {
    return int(downloadManager->outlines().size());
}

Ref<ZQOutline> ZQCartoonDownloadView::chapterAt(const NSIndexPath& path) const {
    const ZQCartoonDownloadManager::Chapters& chapters = downloadManager->outlines();
    // In descending order the rows run backwards: of 10 chapters, row 0 shows index 9 and row 9
    // shows index 0. Tiles and taps both come through here, so a tap meets the chapter that is
    // shown.
    return chapters[chapterDescShow ? chapters.size() - 1 - path.row : path.row];
}

Ref<UICollectionViewCell> ZQCartoonDownloadView::cellForItem(UICollectionView*, const NSIndexPath& path) {
    return tileFor(chapterAt(path), false);
}

void ZQCartoonDownloadView::didSelectItem(UICollectionView*, const NSIndexPath& path) {
    downloadManager->toggleSelection(chapterAt(path));
}

void ZQCartoonDownloadView::sortBtnEvent() {
    chapterDescShow = !chapterDescShow;
    collectionView->reloadData();
    // The button names the order that the next tap brings, not the present one.
    sortBtn->setTitle(chapterDescShow ? "升序" : "降序");
    sortBtn->setImage(
        UIImage::imageNamed(chapterDescShow ? "reader_cartoon_sort_asc" : "reader_cartoon_sort_desc"));
}

// Buying and starting

void ZQCartoonDownloadView::startDownloadBtnEvent() {
    // Pausing comes before all else. With nothing selected the manager resumes the queue, or asks
    // for a choice if that is empty too. Only a selection needs a login, since its price is asked
    // for next.
    if (downloadManager->downloadStatus() == ZQCartoonDownloadManager::Downloading)
        downloadManager->puaseDownloadOutlines();
    else if (downloadManager->selectOutlines().isEmpty())
        downloadManager->startDownloadOutlines();
    else if (UserInfo::isUserLogin())
        batchBuyInfoForCartoon();
    else
        emit batchUserLogin();
}

void ZQCartoonDownloadView::batchBuyInfoForCartoon() {
    const QString ids = downloadManager->batchBuyInfoForCartoonChapterIds();
    showLoadingWhile(page, ZQ50API::getBatchBuyInfoForCartoonWithChapterIds(ids))
        .continueWith(this, [this](const AsyncTask<Ref<ZQBatchBuyInfoRequest>>& request) {
            constexpr int nothingToBuy = 12005;
            // The code for nothing to buy comes as an error but isn't treated as one: it passes on
            // without info, and the download starts.
            if (!request.succeeded() && request.takeError().code != nothingToBuy)
                return ZQHUD::tipWithMessage(request.takeError().message);
            const Ref<ZQBatchBuyInfo> info = request.succeeded() ? request.result()->batchBuyInfo : nullptr;
            // A count of 0 still opens the sheet; only a negative count, or no info, skips it.
            info && info->needBuyChapterCount >= 0 ? showBuyInfo(info)
                                                   : downloadManager->startDownloadOutlines();
        });
}

void ZQCartoonDownloadView::showBuyInfo(const Ref<ZQBatchBuyInfo>& info) {
    info->infoType = ZQBatchBuyInfo::CartoonEpisodes;
    const auto sheet = make<BatchBuyInfoView>();
    sheet->setBuyInfo(info, {{"您将下载：", QString::number(downloadManager->selectOutlines().size())}});
    // The sheet holds this block and may outlive the view, so the view is watched instead of kept.
    sheet->buyBtnActionBlock = [self = QPointer(this)](const ZQBatchBuyInfo& confirmed) {
        if (self) self->batchBuyWithInfo(confirmed);
    };
    readHepler.readPopView().showFirstStep(sheet);
    readHepler.showReadPopView();
}

void ZQCartoonDownloadView::batchBuyWithInfo(const ZQBatchBuyInfo& info) {
    // The sheet goes in either case, whether payment or the recharge page follows.
    readHepler.dismissReadPopView();
    if (!info.isAffordable()) return emit openRechargeView();
    const ZQReadBook& book = *downloadManager->book();
    // Joined by commas, whereas the price query joins the ids by underscores: 3,4,5 here and 3_4_5
    // there.
    const QVariantMap chapters{{"chapterIds", downloadManager->buyMediaChapterIds()}};
    const auto payment = ZQ50API::buyMedia(book.saleId, book.bookId, {}, info.needPay, chapters);
    keepWhile(page.data(), coverScreenWhile(page, payment))
        .continueWith(this, [this](const AsyncTask<Ref<ZQ50Request>>& purchase) {
            ChapterFetch::announceOtherPrice(purchase.error(), *downloadManager->book());
            // A failed payment leaves the selection untouched, so the reader can try again with
            // the same chapters.
            if (!purchase.succeeded())
                return void(ZQHUD::alertWithMessage(IapManager::wordsOf(purchase.takeError()), this));
            ZQHUD::alertWithMessage("购买成功！开始下载");
            // Takes the selection into the queue, once the network question is answered with yes.
            downloadManager->startDownloadOutlines();
        });
}

#include "moc_ZQCartoonDownloadView.cpp"
