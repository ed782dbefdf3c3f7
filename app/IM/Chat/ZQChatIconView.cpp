/*
 * Lays the faces out as buttons on side-by-side pages of one scroll view, with dots for the pages
 * below. The constructor fills phraseArray first, because the number of pages and the place of
 * each button come from it. Swiping moves the dots, a change of the dots scrolls the pages, and a
 * tapped face goes to the delegate as its code.
 */
#include "app/IM/Chat/ZQChatIconView.h"

#include "platform/ui/UIButton.h"
#include "platform/ui/drawing/ImageMap.h"

namespace {
constexpr int facesInRow = 5, facesOnPage = 10;
constexpr double roomForDots = 40;
}

ZQChatIconView::ZQChatIconView(const QRectF& frame, const QVariantMap& faces) : UIView(frame) {
    setBackgroundColor(QColor(211, 217, 222));
    // A face without an image is left out here, before places are given, so it leaves no gap on a
    // page.
    for (auto face = faces.begin(); face != faces.end(); ++face)
        if (const UIImage image = ImageMap::shared().image(face.key()))
            phraseArray.append({face->toString(), image});
    // Rounds up: 23 faces give (23 + 9) / 10 = 3 pages, and no faces give 0.
    const int pages = int(phraseArray.size() + facesOnPage - 1) / facesOnPage;

    scrollView->setFrame({0, 0, width(), height() - roomForDots});
    scrollView->setContentSize({pages * width(), scrollView->height()});
    scrollView->setPagingEnabled(true);
    scrollView->showsHorizontalScrollIndicator = false;
    scrollView->setDelegate(this);
    addSubview(scrollView);
    for (int index = 0; index < phraseArray.size(); ++index)
        addFaceButton(index);

    pageControl->setFrame({width() / 2 - 30, height() - roomForDots, 60, 36});
    pageControl->setCurrentPageIndicatorTintColor(QColor(146, 152, 158));
    pageControl->setPageIndicatorTintColor(QColor(184, 190, 197));
    pageControl->setNumberOfPages(pages);
    pageControl->addTarget(
        this,
        [this] {
            scrollView->setContentOffset({pageControl->currentPage() * width(), 0}, true);
        },
        UIControl::ValueChanged);
    addSubview(pageControl);
}

void ZQChatIconView::addFaceButton(int index) {
    // Index 17 is on page 1, in row 17 % 10 / 5 = 1 and column 17 % 5 = 2.
    const int page = index / facesOnPage, row = index % facesOnPage / facesInRow, column = index % facesInRow;
    const QString code = phraseArray[index].first;
    const auto button = make<UIButton>();
    button->setFrame({0, 0, 44, 44});
    button->setCenter({page * width() + width() / facesInRow * (column + 0.5), 36.0 + 68 * row});
    button->setBackgroundImage(phraseArray[index].second);
    button->setTag(index);
    button->accessibilityLabel = code;
    const auto choose = [this, code] {
        if (delegate) delegate->sendIconContent(code);
    };
    button->addTarget(this, choose, UIControl::TouchUpInside);
    scrollView->addSubview(button);
}

void ZQChatIconView::scrollViewDidScroll(UIScrollView*) {
    // Rounds down, so on the way forward the dot changes when the next page is fully in: 1.9
    // widths are still page 1.
    pageControl->setCurrentPage(int(std::floor(scrollView->contentOffset().x() / width())));
}

#include "moc_ZQChatIconView.cpp"
