#pragma once

#include "app/Reader/Content/ZQReaderContentViewDelegate.h"
#include "app/Reader/Ending/ZQBorderButton.h"
#include "app/Reader/Pages/ZQPageViewProtocol.h"
#include "platform/core/Weak.h"
#include "platform/ui/UILabel.h"

class ZQReaderAlsoBuyVC;

// What follows the last page of a book from the store: ways on from here, and what its buyers have bought.
class ZQEndingPageView : public UIView, public ZQPageViewProtocol {
    Q_OBJECT
    FIELD(Ref<UIView>, farewell) // all but the panel below it, or beside it in a book that lies across
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, subTitleLabel)
    FIELD(Ref<UIImageView>, imageView)
    FIELD(Ref<ZQBorderButton>, leftButton)
    FIELD(Ref<ZQBorderButton>, sendBookBtn)
    FIELD(Ref<ZQBorderButton>, addToStrategyBtn)
    FIELD(Ref<UIView>, alsoBuyPanel)
public:
    ZQEndingPageView();
    ZQEndingPageView(const QRectF& frame, const Ref<ZQEBook>& book);
    ~ZQEndingPageView() override;

    Weak<ZQReaderContentViewDelegate> endingDelegate;

    ZQBookPage* page() const override { return page_.get(); }
    void setPage(const Ref<ZQBookPage>& page) override { page_ = page; }
    void setIsNightMode(bool isNightMode) override;
    void setBackgroundColor(const QColor&) override {} // the book's colours are not its own
    void layoutSubviews() override;

    Q_SLOT virtual void leftBtnClicked() { tell(&ZQReaderContentViewDelegate::gotoBookStore); }
    Q_SLOT void rightBtnClicked() { tell(&ZQReaderContentViewDelegate::gotoBookBar); }
    Q_SLOT void sendBookBtnClicked() { tell(&ZQReaderContentViewDelegate::sendThisBook); }
    Q_SLOT void addToStrategyBtnClicked() { tell(&ZQReaderContentViewDelegate::addThisBookToStrategy); }

protected:
    void tell(void (ZQReaderContentViewDelegate::*request)());

    const Ref<ZQEBook> readBook;

private:
    void arrangeButtons();
    void addAlsoBought();

    Ref<ZQBookPage> page_;
    Ref<ZQReaderAlsoBuyVC> alsoBuyVC;
};

// Offers the book for sale, and to its owner the rest of it.
class ZQTrialEndingPageView : public ZQEndingPageView {
    Q_OBJECT
public:
    ZQTrialEndingPageView(const QRectF& frame, const Ref<ZQEBook>& book);

    void bookIsOwned();
    void leftBtnClicked() override { tell(&ZQReaderContentViewDelegate::buyBook); }
};
