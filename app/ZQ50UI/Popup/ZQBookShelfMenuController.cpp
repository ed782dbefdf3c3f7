/*
 * Shows a menu in a dark popover below a view and reports the index of the tapped row to a
 * delegate. showBelow() splits the items into two parallel lists, titles and icons, and the table
 * reads both by row once viewDidLoad() has made the menu its data source.
 */
#include "app/ZQ50UI/Popup/ZQBookShelfMenuController.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBookShelfMenuController)

Ref<PopoverController> ZQBookShelfMenuController::showBelow(UIView* view, const QList<Item>& items,
                                                            const Weak<ZQBookShelfMenuDelegate>& delegate) {
    const auto menu = make<ZQBookShelfMenuController>();
    menu->delegate = delegate;
    for (const Item& item : items) {
        menu->menuSourceArray << item.title;
        menu->menuIconSourceArray << item.icon;
    }
    const QColor dark(40, 44, 51, 230);
    const auto popover = make<PopoverController>(menu);
    popover->theme = {
        .arrowHeight = 4, .arrowBase = 9, .cornerRadius = 0, .fillColor = dark, .strokeColor = dark};
    popover->setPopoverContentSize(menu->menuSize());
    // Shifts the anchor down by 15: for a view 44 high it spans y = 15 to 59, so the menu hangs 15
    // lower than the view's own edge would put it.
    popover->presentPopoverFromRect(view->bounds().translated(0, 15), view, PopoverArrow::Up, true);
    return popover;
}

void ZQBookShelfMenuController::viewDidLoad() {
    UIViewController::viewDidLoad();
    menuTableView->setDataSource(this);
    menuTableView->setDelegate(this);
}

Ref<UITableViewCell> ZQBookShelfMenuController::cellForRow(UITableView*, const NSIndexPath& path) {
    enum Tag { Icon = 1, Title, Line };
    const Ref<UITableViewCell> cell = menuTableView->dequeueReusableCell("Row");
    const QString icon = menuIconSourceArray.value(path.row);
    // Sets an empty image too, since a reused cell may still show another row's icon.
    static_cast<UIImageView*>(cell->viewWithTag(Icon))
        ->setImage(icon.isEmpty() ? UIImage() : UIImage::imageNamed(icon));
    static_cast<UILabel*>(cell->viewWithTag(Title))->setText(menuSourceArray[path.row]);
    // The last row has no line: of three rows, row 2.
    cell->viewWithTag(Line)->setHidden(path.row == menuSourceArray.size() - 1);
    return cell;
}

void ZQBookShelfMenuController::didSelectRow(UITableView*, const NSIndexPath& path) {
    menuTableView->deselectRow(path, false);
    // Once the delegate has gone, a tap merely deselects the row.
    if (delegate) delegate->didSelectMenuIndex(path.row);
}

#include "moc_ZQBookShelfMenuController.cpp"
