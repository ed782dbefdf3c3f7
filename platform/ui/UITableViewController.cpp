/*
 * Makes a page of one table, taken from the loaded view or made at the size of the screen, with
 * the controller as its data source and delegate.
 */
#include "platform/ui/UITableViewController.h"

#include "platform/core/Classes.h"
#include "platform/ui/UIScreen.h"

REGISTER_CLASS(UITableViewController)

void UITableViewController::loadView() {
    UIViewController::loadView();
    // A loaded view of another class casts to null, and a new table then takes its place.
    if (!tableView && isViewLoaded()) tableView = qobject_cast<UITableView*>(view());
    if (!tableView) {
        tableView = make<UITableView>(UIScreen::mainScreen().bounds());
        setView(tableView);
    }
    tableView->setDataSource(this);
    tableView->setDelegate(this);
}

void UITableViewController::viewWillAppear(bool animated) {
    UIViewController::viewWillAppear(animated);
    for (const NSIndexPath& path : NSIndexPaths(tableView->indexPathsForSelectedRows()))
        tableView->deselectRow(path, animated);
}

#include "moc_UITableViewController.cpp"
