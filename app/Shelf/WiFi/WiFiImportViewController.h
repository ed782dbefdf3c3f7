/*
 * Declares the screen that owns the upload server and mirrors what happens on it. Labels are
 * derived from lastEvent, comingFile and the server's state, and rows from books, so code that
 * changes one of these has to call showState or showBooks afterwards.
 */
#pragma once

#include "app/Shelf/WiFi/ZQHTTPUploaderManager.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/core/PacedWork.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITableView.h"

// sb://BookShelf/WiFiImportViewController: runs the Wi-Fi server while it is in sight, and shows its address
// and the books that have come through it.
class WiFiImportViewController : public ZQViewController, public UITableViewDataSource {
    Q_OBJECT
    FIELD(Ref<UIImageView>, signView)
    FIELD(Ref<UILabel>, hintLabel)
    FIELD(Ref<UILabel>, addressLabel)
    FIELD(Ref<UILabel>, stateLabel)
    FIELD(Ref<UILabel>, countLabel)
    FIELD(Ref<UILabel>, spaceLabel)
    FIELD(Ref<UITableView>, tableView)
public:
    // Made with the screen, but the server within doesn't run until startServer is called.
    const Ref<ZQHTTPUploaderManager> uploader = make<ZQHTTPUploaderManager>();

    void buildData() override;
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidDisappear(bool animated) override;
    int numberOfRowsInSection(UITableView*, int) override { return int(books.size()); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;

private:
    void startServer();
    void showAddress();
    void showState();
    void showBooks();

    // A copy of the database's list as of the last showBooks; numberOfRowsInSection and cellForRow
    // both read it.
    QList<Ref<ZQEBook>> books;
    // Used for arriving books, of which one upload can bring many. A deletion calls showBooks
    // directly.
    PacedWork listRefresh{this, [this] { showBooks(); }};
    // Text for the user about the last thing that happened, empty until a browser connects or a
    // book arrives.
    QString lastEvent;
    // Path of the upload that began last. It isn't cleared, so it may name a file that is gone.
    QString comingFile;
};
