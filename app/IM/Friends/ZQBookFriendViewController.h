/*
 * A page that is data source and delegate of its table and delegate of its text field. Row numbers
 * are indexes into dataArray, which show() replaces as a whole, so the table must be reloaded with
 * each replacement.
 */
#pragma once

#include "app/Services/Messages/ZQBookFriendBusiness.h"
#include "app/ZQ50UI/Table/ZQTableContentViewController.h"
#include "platform/ui/UITextField.h"

// xib://ZQBookFriendViewController: whom the user follows and is followed by.
class ZQBookFriendViewController : public ZQTableContentViewController,
                                   public UITableViewDataSource,
                                   public UITableViewDelegate,
                                   public UITextFieldDelegate {
    Q_OBJECT
    FIELD(Ref<UITextField>, textfield)
public:
    void buildUI() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

    Q_SLOT void addFriend();
    Q_SLOT void createBar();

    int numberOfRowsInSection(UITableView*, int) override { return int(dataArray.size()); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;
    bool textFieldShouldBeginEditing(UITextField*) override;

private:
    void show(BookFriends friends);
    void showGuideIfNeeded();
    // Takes the record and not an index path, because a load may move the rows while the sheet is
    // open.
    void statusTapped(const Ref<DBBookFriendModel>& reader);
    void send(const Ref<DBBookFriendModel>& reader, const QString& action);

    const Ref<ZQBookFriendBusiness> bfBusiness = make<ZQBookFriendBusiness>();
    BookFriends dataArray;
    // Set by the first load that ends without an error and not reset afterwards; the guide waits
    // for it.
    bool hasLoaded = false;
};
