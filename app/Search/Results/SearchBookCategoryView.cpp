/*
 * Lays out a row of equally sized category buttons in a scroll view and keeps one of them marked.
 * A tap goes through setSelectedSegmentIndex, which moves the mark and then emits the signal.
 * showSelection moves the mark alone, so an owner that turns its own pages can call it without
 * being called back.
 */
#include "app/Search/Results/SearchBookCategoryView.h"

#include "app/ZQFramework/Category/UIView/XibReuse.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(SearchBookCategoryItemView)
REGISTER_CLASS(SearchBookCategoryView)

namespace {
constexpr QSizeF categorySize{75, 28};
constexpr double categoryGap = 10;
}

void SearchBookCategoryItemView::awakeFromNib() {
    UIView::awakeFromNib();
    btnCategory->setBackgroundColor(QColor(245, 245, 245), UIControl::Normal);
    btnCategory->setBackgroundColor(QColor(86, 94, 108), UIControl::Selected);
}

void SearchBookCategoryView::configCategoryItemForCategoryList(const SearchCategoryList& categories) {
    for (const auto& item : std::exchange(categoryItemViewList, {}))
        item->removeFromSuperview();
    QPointF place(categoryGap, categoryGap);
    for (int index = 0; index < categories.size(); ++index) {
        const auto item = loadNibWithName<SearchBookCategoryItemView>("SearchBookCategoryItemView");
        item->setFrame({place, categorySize});
        item->btnCategory->setTitle(categories[index]->name);
        item->btnCategory->addTarget(
            this, [=, this] { setSelectedSegmentIndex(index); }, UIControl::TouchUpInside);
        contentScrollView->addSubview(item);
        categoryItemViewList << item;
        // Each step is 75 + 10: three items stand at x = 10, 95 and 180, and place ends at 265,
        // which already includes the gap on the right.
        place.rx() += categorySize.width() + categoryGap;
    }
    contentScrollView->setContentSize({place.x(), categorySize.height() + 2 * categoryGap});
    setSelectedSegmentIndex(0);
}

void SearchBookCategoryView::setSelectedSegmentIndex(int index) {
    showSelection(index);
    emit selectedSegmentIndexChanged();
}

void SearchBookCategoryView::showSelection(int index) {
    selected = index;
    // Null for an index outside the list; then no button stays selected and nothing scrolls.
    const Ref<SearchBookCategoryItemView> chosen = categoryItemViewList.value(index);
    for (const auto& item : categoryItemViewList)
        item->btnCategory->setSelected(item == chosen);
    if (!chosen) return;
    const double width = contentScrollView->width();
    const double farthest = std::max(contentScrollView->contentSize().width() - width, 0.0);
    // Ten items make the content 860 wide. In a view of 320, item 5 has its centre at 472.5, so
    // the offset is 312.5, within 0 to 540. Without a width yet, the row stays at its start.
    const double centred = width > 0 ? chosen->frame().center().x() - width / 2 : 0;
    contentScrollView->setContentOffset({std::clamp(centred, 0.0, farthest), 0}, true);
}

#include "moc_SearchBookCategoryView.cpp"
