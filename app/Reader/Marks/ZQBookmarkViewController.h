/*
 * Declares the list of marks and the questions it puts to the reader while it loads and when a row
 * is chosen or deleted. The setters only store their values; reloadData, which also runs each time
 * the view appears, brings them to the screen.
 */
#pragma once

#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"
#include "platform/ui/UITableView.h"
#include "platform/ui/UIViewController.h"

// The reader, which knows the book's chapters and pages.
class ZQBookMarkOperationDelegate {
public:
    virtual ~ZQBookMarkOperationDelegate() = default;
    // An empty name leaves the mark with the one it has.
    virtual QString chapterNameForBookMark(const Ref<ZQBookMark>& mark) = 0;
    virtual int pageNumForBookMark(const Ref<ZQBookMark>&) { return 0; } // 0: none is shown
    // False puts the mark into the group before it instead of opening a new one.
    virtual bool isChapterShowInCategoryList(int /*chapterIndex*/) { return true; }
    virtual void gotoPageWithBookMark(const Ref<ZQBookMark>& mark) = 0;
    // Comes after the mark has left the database and the table.
    virtual void didDeleteBookMark(const Ref<ZQBookMark>&) {}
};

// A book's bookmarks, or its notes and underlines, chapter by chapter. A tap goes there; a long press offers
// to go there, to share and to delete.
class ZQBookmarkViewController : public UIViewController,
                                 public UITableViewDataSource,
                                 public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<UITableView>, tableView)
    FIELD(Ref<UIView>, emptyView)
    FIELD(Ref<UIImageView>, emptyImageView)
    FIELD(Ref<UILabel>, emptyTitleLabel)
    FIELD(Ref<UILabel>, emptyTipLabel)
public:
    ZQBookmarkViewController();
    ~ZQBookmarkViewController() override;

    // Must not be null, as loading reads the book's id without a test.
    void setBook(const Ref<ZQEBook>& newBook) { book = newBook; }
    bool isNightMode() const { return nightMode; }
    void setIsNightMode(bool isNightMode) { nightMode = isNightMode; }
    bool isNoteList() const { return listsNotes; }
    // To be set before the view loads, when the texts for an empty list are chosen.
    void setIsNoteList(bool isNoteList) { listsNotes = isNoteList; }
    // Held weakly, so the list doesn't keep the reader alive. Without it the marks still show, but
    // can't be gone to or deleted.
    void setBookmarkOperationDelegate(const Weak<ZQBookMarkOperationDelegate>& reader) { delegate = reader; }
    void reloadData();

    void viewDidLoad() override;
    void viewWillAppear(bool animated) override;

    int numberOfSectionsInTableView(UITableView*) override { return groups.size(); }
    int numberOfRowsInSection(UITableView*, int section) override { return groups[section].bookMarks.size(); }
    double heightForHeaderInSection(UITableView*, int section) override;
    Ref<UIView> viewForHeaderInSection(UITableView*, int section) override;
    double heightForRow(UITableView*, const NSIndexPath& path) override;
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

private:
    // Indexes are not checked; the path must come from the table as groups now stands.
    Ref<ZQBookMark> markAt(const NSIndexPath& path) const { return groups[path.section].bookMarks[path.row]; }
    void loadDatas();
    void updateEmptyView();
    void showMenu(const NSIndexPath& path);
    void deleteMark(const NSIndexPath& path);

    // An empty book stands in until setBook, so that loading has an id to read.
    Ref<ZQEBook> book = make<ZQEBook>();
    Weak<ZQBookMarkOperationDelegate> delegate;
    // One for each section, with its marks in the order of the rows.
    QList<ZQBookMarkGroup> groups;
    bool nightMode = false;
    bool listsNotes = false;
};
