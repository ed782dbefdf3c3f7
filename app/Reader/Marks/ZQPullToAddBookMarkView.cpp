#include "app/Reader/Marks/ZQPullToAddBookMarkView.h"

#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"

REGISTER_CLASS(ZQPullToAddBookMarkView)

Ref<ZQPullToAddBookMarkView> ZQPullToAddBookMarkView::addToScrollView(UIScrollView& scrollView,
                                                                      bool hasBookMark) {
    const auto strip = UINib::view<ZQPullToAddBookMarkView>("ZQPullToAddBookMarkView");
    strip->hasBookMark = hasBookMark;
    strip->setWidth(scrollView.width());
    strip->follow(0);
    scrollView.addSubview(strip);
    connect(&scrollView, &UIScrollView::contentOffsetChanged, strip.get(),
            [&scrollView, self = strip.get()] { self->follow(scrollView.contentOffset().y()); });
    return strip;
}

void ZQPullToAddBookMarkView::follow(double offset) {
    if (offset > 0) return;
    setY(std::min(offset, -height()));
    if (offset <= -height())
        titleLabel->setText(hasBookMark ? "抬起手指删除书签" : "抬起手指添加书签");
    else
        titleLabel->setText(hasBookMark ? "向下拖拽删除书签" : "向下拖拽添加书签");
}

#include "moc_ZQPullToAddBookMarkView.cpp"
