/*
 * Shows the books of one group on the shelf page it derives from, under a header whose text field
 * renames the group. buildUI() loads the header and the stored name, and each reload ends in
 * showState(), which leaves the page once no book remains. The name last accepted is kept, so that
 * a refused wish can be undone in the field.
 */
#include "app/Shelf/Groups/ShelfGroupController.h"

#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/core/Classes.h"
#include "platform/ui/UINib.h"
#include "platform/ui/UITextField.h"

REGISTER_CLASS(ShelfGroupController)

void ShelfGroupController::buildUI() {
    ZQBookShelfViewController::buildUI();
    header = UINib::view<UICollectionReusableView>("ShelfGroupHeader", this);
    nameField->addTarget(
        this, [] {}, UIControl::EditingDidEndOnExit); // so the return key ends the typing
    const auto group = ZQDatabaseManager::getModelWithModelId<ZQEBookGroup>(groupId);
    if (group) nameField->setText(name = group->name);
}

void ShelfGroupController::rename() {
    const QString wish = nameField->text().trimmed();
    // An empty wish doesn't reach renameGroup(): it keeps the old name and brings no message.
    if (wish.isEmpty() || ShelfArrangement::renameGroup(groupId, wish))
        name = wish.isEmpty() ? name : wish;
    else
        ZQHUD::tipWithMessage("已经有叫这个名字的分组了");
    // Written back in each case: the trimmed wish after success, otherwise the old name.
    nameField->setText(name);
}

QSizeF ShelfGroupController::referenceSizeForHeader(UICollectionView* grid, UICollectionViewFlowLayout*,
                                                    int) {
    return {grid->width(), header->height()};
}

Ref<UICollectionReusableView> ShelfGroupController::viewForSupplementaryElement(UICollectionView*,
                                                                                UICollectionElementKind,
                                                                                const NSIndexPath&) {
    return header;
}

void ShelfGroupController::showBarItems() {
    // Takes away the cancel button that showEditing() puts on this side.
    navigationItem()->setLeftBarButtonItem(nullptr);
    navigationItem()->setRightBarButtonItem(
        itemWithTitle("编辑", this, [this](UIBarButtonItem*) { setIsEditing(true); }));
}

// A group goes with its last book.
void ShelfGroupController::showState() {
    ZQBookShelfViewController::showState();
    // The base class shows this view when no items are left, but here the page itself goes.
    emptyView->setHidden(true);
    if (items.isEmpty()) ZQRoute::route().popView(this);
}

#include "moc_ShelfGroupController.cpp"
