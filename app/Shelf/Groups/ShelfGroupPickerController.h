/*
 * Declares a panel that is its own table's source and delegate and answers by a signal instead of
 * changing books itself. Set offersNone and connect picked() before showing it, since the table
 * counts its rows by the one and the answer goes out through the other.
 */
#pragma once

#include "app/Shelf/Groups/ShelfArrangement.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UITextField.h"

// sb://BookShelf/ShelfGroupPickerController: a panel that asks for a group, or for the name of a new one.
class ShelfGroupPickerController : public ZQViewController,
                                   public UITableViewDataSource,
                                   public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UITextField>, nameField)
    FIELD(Ref<UITableView>, tableView)
public:
    bool offersNone = false;
    Q_SIGNAL void picked(qint64 groupId); // -1 for none

    Q_SLOT void makeGroup();

    void buildUI() override;
    // The bool counts as 1 or 0: four groups make five rows with offersNone and four without.
    int numberOfRowsInSection(UITableView*, int) override { return int(groups.size()) + offersNone; }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

private:
    void pick(const Ref<ZQEBookGroup>& group);

    // Read once when the panel is made, so a row number means the same group as long as it is
    // open.
    const QList<Ref<ZQEBookGroup>> groups = ZQDatabaseManager::getAllEBooksGroup();
};
