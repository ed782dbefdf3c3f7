/*
 * Lets the user pick one of a list of ready pictures and reports its address to the page that
 * asked. The opener sets the delegate before it pushes this page. The choice is only a row number
 * until completeSelectAction turns it into an address.
 */
#pragma once

#include "app/BookBar/Create/BarEasyBusiness.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UICollectionView.h"

class SelectDefalutImageControllerDelegate {
public:
    virtual ~SelectDefalutImageControllerDelegate() = default;
    virtual void setImageWithSelectedImageURL(const QString& address) = 0; // null when none was chosen
};

// The seller's pictures for bars, to choose one.
class SelectDefalutImageController : public ZQViewController,
                                     public UICollectionViewDataSource,
                                     public UICollectionViewDelegate {
    Q_OBJECT
    FIELD(Ref<UICollectionView>, collectionView)
    FIELD(Ref<UIButton>, confirmButton)
public:
    // Weak, so that this page doesn't keep its opener alive.
    Weak<SelectDefalutImageControllerDelegate> delegate;

    void buildData() override;
    void loadData(const QVariant& cursor) override;

    int numberOfItemsInSection(UICollectionView*, int) override {
        return pictures->defaultImageArray().size();
    }
    Ref<UICollectionViewCell> cellForItem(UICollectionView*, const NSIndexPath& path) override;
    void didSelectItem(UICollectionView*, const NSIndexPath& path) override;

    Q_SLOT void completeSelectAction();

private:
    const Ref<BarEasyBusiness> pictures = make<BarEasyBusiness>();
    // A row of defaultImageArray; -1 fits no row and means that nothing is chosen yet.
    int chosen = -1;
};
