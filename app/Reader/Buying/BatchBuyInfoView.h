#pragma once

#include "app/ZQ50API/Chapters/ChapterPrices.h"
#include "app/ZQ50UI/Labels/ZQ50Label.h"
#include "app/ZQ50UI/Widgets/ZQXibView.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITableView.h"

// A row of the summary. A colour that isn't set is that of text.
struct ZQBatchBuyDetailInfo {
    QString title;
    QString detailText1;
    QColor detailText1Color{};
    bool showMidDetailText1Line = false; // struck through
    QString detailText2{};
    QColor detailText2Color{};
    QString discountInfo{};
};

class BatchBuyInfoCell : public UITableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<ZQ50PriceLabel>, detailLabel1)
    FIELD(Ref<UILabel>, detailLabel2)
    FIELD(Ref<UILabel>, discountLabel)
public:
    void setDetailInfo(const ZQBatchBuyDetailInfo& row);
};

// The step that says what a batch costs, and asks for a yes.
class BatchBuyInfoView : public ZQXibView, public UITableViewDataSource {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<NSLayoutConstraint>, tableViewHCons)
    FIELD(Ref<UIButton>, buyButton)
    FIELD(Ref<UILabel>, tipLabel)
public:
    BatchBuyInfoView();

    std::function<void(const ZQBatchBuyInfo&)> buyBtnActionBlock;

    // Count, price and balance, and below them the rows that say what is bought.
    void setBuyInfo(const Ref<ZQBatchBuyInfo>& info, const QList<ZQBatchBuyDetailInfo>& furtherRows);

    int numberOfRowsInSection(UITableView*, int) override { return int(data.size()); }
    Ref<UITableViewCell> cellForRow(UITableView* table, const NSIndexPath& path) override;

private:
    Q_SLOT void buyButtonClicked();

    Ref<ZQBatchBuyInfo> buyInfo;
    QList<ZQBatchBuyDetailInfo> data;
};
