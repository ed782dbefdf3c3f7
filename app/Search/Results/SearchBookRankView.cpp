/*
 * Shows a row of orders of which one is selected, and reports each tap by its index. The row
 * remembers the last index, clears that item when another is tapped, and leaves it to the item to
 * work out its new status from its style and its present status.
 */
#include "app/Search/Results/SearchBookRankView.h"

#include "platform/core/Classes.h"
#include "platform/ui/components/Collapsible.h"

REGISTER_CLASS(SearchBookRankItemView)
REGISTER_CLASS(SearchBookRankView)

void SearchBookRankItemView::configItemWithSelected(bool selected) {
    if (!selected) return setRankItemStatus(None);
    // A two-way item goes from None to Down, then Up, then Down again; a one-way item stays at
    // Down however often it is selected.
    setRankItemStatus(rankItemStyle == TwoWay && status == Down ? Up : Down);
}

void SearchBookRankItemView::setRankItemStatus(Status newStatus) {
    constexpr const char* marks[] = {"Search_Rank_None", "Search_Rank_Up", "Search_Rank_Down"};
    status = newStatus;
    setCollapsed(imgRandMark.get(), rankItemStyle == OneWay);
    // The marks stand in the order of the Status values, which serve as the index.
    imgRandMark->setImage(UIImage::imageNamed(marks[status]));
    lblRank->setTextColor(status == None ? QColor(102, 102, 102) : QColor(251, 79, 12));
}

void SearchBookRankView::awakeFromNib() {
    UIView::awakeFromNib();
    for (int index = 0; index < rankItemViewList.size(); ++index)
        rankItemViewList[index]->rankClickView->addTarget(
            this, [=, this] { itemTapped(index); }, UIControl::TouchUpInside);
}

void SearchBookRankView::setRankInfoList(const std::array<Item, 4>& items) {
    lastSelectedIndex = 0;
    for (int index = 0; index < rankItemViewList.size(); ++index) {
        SearchBookRankItemView& view = *rankItemViewList[index];
        view.lblRank->setText(items[index].itemName);
        // The style must be set before the item is configured, because both its next status and
        // the collapsing of its mark depend on it.
        view.rankItemStyle = items[index].itemStyle;
        view.configItemWithSelected(index == 0);
    }
}

void SearchBookRankView::itemTapped(int index) {
    // A second tap on the same item must not clear it first: from None it would go to Down every
    // time and never turn to Up.
    if (index != lastSelectedIndex) rankItemViewList[lastSelectedIndex]->configItemWithSelected(false);
    rankItemViewList[index]->configItemWithSelected(true);
    lastSelectedIndex = index;
    if (selectRankTypeBlock) selectRankTypeBlock(index);
}

#include "moc_SearchBookRankView.cpp"
