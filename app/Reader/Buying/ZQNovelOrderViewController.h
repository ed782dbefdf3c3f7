#pragma once

#include "app/Services/OpenBooks/Kernel/ZQOutline.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "app/ZQ50API/Chapters/ChapterPrices.h"
#include "app/ZQ50UI/Widgets/ZQCheckbox.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"

// The card on which the whole book is offered.
class ZQBookOrderView : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, priceLabel)
    FIELD(Ref<UILabel>, balanceLabel)
    FIELD(Ref<UIButton>, rechargeBtn)
public:
    void show(const QString& name, quint64 price, quint64 balance);
};

// The same for one chapter.
class ZQChapterOrderView : public ZQBookOrderView {
    Q_OBJECT
    FIELD(Ref<ZQCheckbox>, autoBuyCheckBox)
};

// Offers a chapter that the server has refused, and first the whole book where that is sold. After a purchase
// the book is on the shelf, and knows whether its next chapters are to be bought without asking.
class ZQNovelOrderViewController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<ZQBookOrderView>, bookOrderView)
    FIELD(Ref<ZQChapterOrderView>, chapterOrederView)
public:
    // One of them runs, unless the page is cancelled or its presenter has gone.
    struct Completion {
        Block bought; // after the whole book, the chapter is yet to be fetched
        Block wantsRecharge;
    };

    ZQNovelOrderViewController() { setNibName("ZQNovelOrderViewController"); }

    // The chapter has its buyInfo.
    void showFromViewController(UIViewController* presenter, const Ref<ZQReadBook>& book,
                                const Ref<ZQOutline>& chapter, const Completion& completion);

    void buildUI() override;
    UIView* navigationBarBackground() override { return nullptr; }

protected:
    virtual AsyncTask<> buyByChapter(quint64 price);

    Ref<ZQReadBook> book;
    Ref<ZQOutline> chapterToBuy;

private:
    Q_SLOT void buyBtnClicked();
    Q_SLOT void buyByChapterBtnClicked();
    Q_SLOT void rechargeBtnClicked();
    Q_SLOT void cancelChapterBtnClicked();
    Q_SLOT void cancelBuyBtnClicked();

    bool offersWholeBook() const;
    quint64 price() const;
    bool haveEnoughMoney() const;
    void showOffer();
    AsyncTask<> buyWholeBook();
    void setBuysByItself(bool buys);
    void didBuy(bool isWholeBook);

    Ref<ZQChapterBuyInfo> offer;
    QPointer<UIViewController> presenter;
    Completion completion;
    bool isBuyChapter = false;
};
