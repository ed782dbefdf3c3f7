#pragma once

#include "app/ZQFramework/Category/UIView/XibReuse.h"
#include "platform/ui/UIControl.h"

// A view or a control whose look is the layout file named after its class. The class loads it in its
// constructor, and then has its outlets:
//
//     UserIconView::UserIconView(const QRectF& frame) : ZQXibView(frame) { loadView(); }
//
// Its file has a plain <UIView> as root. A class derived from such a class loads its own file in place of the
// other.
template <typename Base>
class XibBacked : public Base {
public:
    using Base::Base;
    UIView* contentView() const { return content; }

protected:
    void loadView() {
        if (content) content->removeFromSuperview();
        content = ::loadView(this);
    }

private:
    QPointer<UIView> content;
};

class ZQXibView : public XibBacked<UIView> {
    Q_OBJECT
    FIELD(QString, nibFile) // kept, and not read
public:
    using XibBacked::XibBacked;
};

class ZQXibControl : public XibBacked<UIControl> {
    Q_OBJECT
    FIELD(QString, nibFile)
public:
    using XibBacked::XibBacked;
};

// The common base of plain views.
class ZQView : public UIView {
    Q_OBJECT
public:
    using UIView::UIView;
};
