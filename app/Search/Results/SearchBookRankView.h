#pragma once

#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// One order of the results. One that goes both ways shows an arrow, which each further tap turns.
class SearchBookRankItemView : public ZQXibView {
    Q_OBJECT
    FIELD(Ref<UIControl>, rankClickView)
    FIELD(Ref<UILabel>, lblRank)
    FIELD(Ref<UIImageView>, imgRandMark)
public:
    enum Style { OneWay, TwoWay };
    enum Status { None, Up, Down };

    SearchBookRankItemView() { loadView(); }

    Style rankItemStyle = OneWay;

    Status rankItemStatus() const { return status; }
    void configItemWithSelected(bool selected);

private:
    void setRankItemStatus(Status status);

    Status status = None;
};

// The four orders side by side; an item's index is its SearchRank.
class SearchBookRankView : public UIView {
    Q_OBJECT
    FIELD(QList<Ref<SearchBookRankItemView>>, rankItemViewList)
public:
    struct Item {
        QString itemName;
        SearchBookRankItemView::Style itemStyle = SearchBookRankItemView::OneWay;
    };

    std::function<void(int index)> selectRankTypeBlock; // on every tap

    void setRankInfoList(const std::array<Item, 4>& items); // selects the first
    void awakeFromNib() override;

private:
    void itemTapped(int index);

    int lastSelectedIndex = 0;
};
