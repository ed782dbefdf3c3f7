/*
 * Leads through a batch purchase on one card. batchBuy fetches the sizes on offer and shows them
 * as the first step, a chosen size fetches its price and puts the summary on top, and a yes closes
 * the card and hands the batch to the novel's content for download. Too small a balance or a login
 * that is due ends in leadToRecharge instead. The card and both step views are made once and
 * filled anew for each purchase.
 */
#include "app/Reader/Buying/BatchPurchase.h"

#include "app/Common/SignInToBuy.h"
#include "app/Reader/Serial/ZQNovelContentViewController.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"

BatchPurchase::BatchPurchase(UIViewController& reader, ZQNovelContentViewController& content,
                             Block showRechargeView)
    : reader(reader),
      content(content),
      showRechargeView(std::move(showRechargeView)),
      chapterCountView(make<BuyChapterCountView>()),
      buyInfoViewView(make<BatchBuyInfoView>()) {
    // The views are shared by reference and may outlive this object, so their callbacks hold it
    // through a QPointer and do nothing once it has gone.
    chapterCountView->btnActionBlock = [self = QPointer(this)](int count) {
        if (self) self->getBatchBuyInfoWithChapterCount(count);
    };
    buyInfoViewView->buyBtnActionBlock = [self = QPointer(this)](const ZQBatchBuyInfo& info) {
        if (self) self->batchBuyWithInfo(info);
    };
}

void BatchPurchase::batchBuy() {
    const Ref<ZQOutline> chapter = content.currentOutline();
    if (!chapter) return;
    showLoadingWhile(&reader, ZQ50API::getNeedBuyChapterCountWithChapterId(chapter->chapterId, 0))
        .continueWith(this, [this, chapter](const AsyncTask<Ref<ZQBuyChapterCountRequest>>& request) {
            if (!request.succeeded()) return ZQHUD::tipWithMessage(request.takeError().message);
            // The chapter was captured with the request, so the title names the one that was asked
            // about even if the reader has moved on since.
            chapterCountView->setCurrentChapterNo(chapter->outlineIndex);
            chapterCountView->setChapterCountList(request.result()->chapterCountList);
            // The card may still hold the steps of an earlier purchase, which showFirstStep
            // clears. It is filled before it is shown, and so appears in its final size.
            readHepler.readPopView().showFirstStep(chapterCountView);
            readHepler.showReadPopView();
        });
}

// The card lies over the reader, so the HUD and the tip go over the whole screen.
void BatchPurchase::getBatchBuyInfoWithChapterCount(int chapterCount) {
    const Ref<ZQOutline> chapter = content.currentOutline();
    if (!chapter) return;
    if (isLoginDueToBuy()) return leadToRecharge(); // a guest's balance isn't hers
    coverScreenWhile(&reader, ZQ50API::getBatchBuyInfoWithChapterId(chapter->chapterId, {}, chapterCount))
        .continueWith(this, [this](const AsyncTask<Ref<ZQBatchBuyInfoRequest>>& request) {
            const Ref<ZQBatchBuyInfo> info = request.succeeded() ? request.result()->batchBuyInfo : nullptr;
            if (!info) return ZQHUD::tipWithMessage(request.takeError().message);
            // Must precede setBuyInfo, which picks the counting word by it: 章 here, 话 for cartoon
            // episodes.
            info->infoType = ZQBatchBuyInfo::NovelChapters;
            buyInfoViewView->setBuyInfo(
                info, {{"您将购买：", info->startChapterTitle}, {"至：", info->endChapterTitle}});
            readHepler.readPopView().showNextStep(buyInfoViewView);
        });
}

void BatchPurchase::batchBuyWithInfo(const ZQBatchBuyInfo& info) {
    if (!info.isAffordable()) return leadToRecharge();
    // info stays valid after this, since the summary view holds it and this object holds the view.
    readHepler.dismissReadPopView();
    content.batchDownloadNovelChapters(info);
}

// Past the login page, where that is due.
void BatchPurchase::leadToRecharge() {
    readHepler.dismissReadPopView();
    // The page is asked for 0.3 seconds after the card was told to go, not in the same moment.
    mainQueueAfter(0.3, this, showRechargeView);
}
