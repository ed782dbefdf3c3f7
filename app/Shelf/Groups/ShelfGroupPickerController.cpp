/*
 * Lists the groups and lets the user tap one, tap an extra row for none, or type a name. All three
 * ways end in pick(), which reports an id through picked() and closes the panel; moving the books
 * is left to the receiver.
 */
#include "app/Shelf/Groups/ShelfGroupPickerController.h"

#include "app/ZQ50UI/Popup/ZQPopUpViewController.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "platform/core/Classes.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITextField.h"

REGISTER_CLASS(ShelfGroupPickerController)

void ShelfGroupPickerController::buildUI() {
    ZQViewController::buildUI();
    tableView->setDataSource(this);
    tableView->setDelegate(this);
}

// The last row leads out of all groups.
Ref<UITableViewCell> ShelfGroupPickerController::cellForRow(UITableView*, const NSIndexPath& path) {
    enum Tag { Name = 1, Count };
    // Null for the row past the last group: with three groups that is row 3, which gets the other
    // text and no count.
    const Ref<ZQEBookGroup> group = groups.value(path.row);
    const Ref<UITableViewCell> cell = tableView->dequeueReusableCell("Group");
    const auto setText = [&](Tag tag, const QString& text) {
        static_cast<UILabel*>(cell->viewWithTag(tag))->setText(text);
    };
    setText(Name, group ? group->name : "不放入分组");
    setText(Count,
            group ? QString("%1本").arg(ZQDatabaseManager::getEBooksWithGroupId(group->_id).size()) : "");
    return cell;
}

void ShelfGroupPickerController::didSelectRow(UITableView*, const NSIndexPath& path) {
    // The extra row yields null here as well, and pick() turns that into -1.
    pick(groups.value(path.row));
}

void ShelfGroupPickerController::makeGroup() {
    const QString name = nameField->text().trimmed();
    // Returns before pick(), so the panel stays open for another try.
    if (name.isEmpty()) return ZQHUD::tipWithMessage("请输入分组名称");
    pick(ShelfArrangement::groupWithName(name));
}

void ShelfGroupPickerController::pick(const Ref<ZQEBookGroup>& group) {
    emit picked(group ? group->_id : -1);
    dismissPopUpViewController(this, PopUpAnimation::FromBottom);
}

#include "moc_ShelfGroupPickerController.cpp"
