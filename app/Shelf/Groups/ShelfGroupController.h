/*
 * Declares the page of one group as a variant of the shelf page: it decides which books are read,
 * what stands above them and which bar buttons appear, and leaves cells, editing and reloading to
 * the base class. groupId has to be set before the view is built, since the name and the books are
 * both looked up by it.
 */
#pragma once

#include "app/Shelf/Page/ZQBookShelfViewController.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UITextField.h"

// sb://BookShelf/ShelfGroupController: the books of one group, below its name, which can be changed there.
class ShelfGroupController : public ZQBookShelfViewController, public Routable {
    Q_OBJECT
    FIELD(qint64, groupId)
    FIELD(Ref<UITextField>, nameField)
public:
    ShelfGroupController() { setTitle("分组"); }

    Q_SLOT void rename();

    Schemes schemes() const override { return {{"groupId", {Scheme::Required, "NSNumber"}}}; }
    void buildUI() override;

    QSizeF referenceSizeForHeader(UICollectionView*, UICollectionViewFlowLayout*, int section) override;
    Ref<UICollectionReusableView> viewForSupplementaryElement(UICollectionView*, UICollectionElementKind,
                                                              const NSIndexPath&) override;

private:
    // Asked anew at each reload, so books moved elsewhere drop out without further work here.
    ShelfItems itemsToShow() const override { return ShelfArrangement::booksOfGroup(groupId); }
    // Keeps numberOfItemsInSection() from adding the store cell.
    bool leadsToStore() const override { return false; }
    void showBarItems() override;
    void showState() override;

    Ref<UICollectionReusableView> header;
    QString name;
};
