#pragma once

#include "app/Reader/Buying/BatchBuyInfoView.h"
#include "app/Reader/Buying/BookOrderPopView.h"
#include "app/Reader/Buying/BuyChapterCountView.h"

class UIViewController;
class ZQNovelContentViewController;

// Buying the next so many chapters of a serial novel: the sizes on offer, the price of one, and its download.
class BatchPurchase : public Object {
public:
    BatchPurchase(UIViewController& reader, ZQNovelContentViewController& content, Block showRechargeView);

    void batchBuy();

private:
    void getBatchBuyInfoWithChapterCount(int chapterCount);
    void batchBuyWithInfo(const ZQBatchBuyInfo& info);
    void leadToRecharge();

    UIViewController& reader;
    ZQNovelContentViewController& content;
    const Block showRechargeView;
    ReadPopViewHelper readHepler;
    Ref<BuyChapterCountView> chapterCountView;
    Ref<BatchBuyInfoView> buyInfoViewView;
};
