/*
 * Declares the picker's cell and controller. The controller is its own data source and delegate,
 * and hands a tap to its owner through selectBlock rather than closing itself.
 */
#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UICollectionView.h"
#include "platform/ui/UILabel.h"

class SearchBookTypeCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblType)
};

// xib://SearchBookTypeController: the six kinds of search, in two columns.
class SearchBookTypeController : public ZQViewController,
                                 public UICollectionViewDataSource,
                                 public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
public:
    // ZQBookSearchMaskView gives this to the popover as its content size.
    static constexpr QSizeF preferredSize{232, 146};

    // Called for a tap on the current kind too; the owner filters that out.
    std::function<void(int kind)> selectBlock;

    void buildUI() override;

    int numberOfItemsInSection(UICollectionView*, int) override;
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;
};
