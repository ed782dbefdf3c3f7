#pragma once

#include "app/ZQ50UI/Popup/AlertContentView.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UILabel.h"

class BorrowRenewCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, durationLabel)
    FIELD(Ref<UILabel>, costLabel)
};

// The ways to go on with a borrowed book. Its model is a list with a GetBorrowRenewOptionsRequest. A tap
// chooses by number: first come the renewals, then the book, then the book for gold bells.
class BorrowRenewOptionsView : public AlertContentView,
                               public UICollectionViewDataSource,
                               public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, optionsView)
    FIELD(Ref<UILabel>, balanceLabel)
    FIELD(Ref<UIView>, goldBuyView)
    FIELD(Ref<UILabel>, lblGoldBuyTitle)
    FIELD(Ref<UILabel>, lblGoldBuyBellAmount)
    FIELD(Ref<NSLayoutConstraint>, optionsBoxHeight)
    FIELD(Ref<NSLayoutConstraint>, optionBoxToBottomConstraint)
public:
    Q_SIGNAL void chosen(int option);

    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
    double optionsViewHeight() const;
    Q_SLOT void selectGoldBuy() { select(options.size()); }

    int numberOfItemsInSection(UICollectionView*, int) override { return options.size(); }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    QSizeF sizeForItem(UICollectionView*, UICollectionViewFlowLayout* layout, const NSIndexPath&) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override { select(path.row); }

private:
    struct Option {
        QString borrowDuration;
        QString cost;
    };
    void select(int index);

    QList<Option> options;
};
