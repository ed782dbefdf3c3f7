#pragma once

#include "app/Reader/Pages/ZQPageViewProtocol.h"
#include "platform/ui/UILabel.h"

// What follows the last page of a book from the store. So far it only says that the book is over.
class ZQEndingPageView : public UIView, public ZQPageViewProtocol {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, bookNameLabel)
public:
    ZQEndingPageView() = default;
    ZQEndingPageView(const QRectF& frame, const ZQReadBook& book);

    ZQBookPage* page() const override { return page_.get(); }
    void setPage(const Ref<ZQBookPage>& page) override { page_ = page; }
    void setIsNightMode(bool isNightMode) override;

private:
    Ref<ZQBookPage> page_;
};

class ZQTrialEndingPageView : public ZQEndingPageView {
    Q_OBJECT
public:
    ZQTrialEndingPageView(const QRectF& frame, const ZQReadBook& book);
};
