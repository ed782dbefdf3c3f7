/*
 * Shows the marks of a book grouped by chapter. Each reloadData reads them from the database, lets
 * the delegate name their chapters and pages, and rebuilds groups, from which the table's sections
 * and rows are then answered. Deleting changes groups and the table in step without a reload.
 * Index paths are good only until groups changes.
 */
#include "app/Reader/Marks/ZQBookmarkViewController.h"

#include "app/Reader/Marks/ZQBookmarkCell.h"
#include "app/Reader/Notes/NoteSharing.h"
#include "app/Reader/SidePanel/SidePanelColors.h"
#include "app/Services/OpenBooks/Kernel/ChosenCharacters.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIColor.h"
#include "platform/ui/UILongPressGestureRecognizer.h"
#include "platform/ui/UINib.h"
#include "platform/ui/popover/UIMenuController.h"

REGISTER_CLASS(ZQBookmarkViewController)

namespace {
// A file may hold several chapters, or a part of one.
bool isSameChapter(const ZQBookMarkGroup& group, const ZQBookMark& mark) {
    // The name decides where there is one: marks named alike in files 4 and 5 belong together,
    // while two names within file 5 are kept apart. Only a mark without a name goes by its file.
    const QString name = textOrEmpty(mark.chapterName);
    return name.isEmpty() ? group.chapterIndex == mark.chapterIndex : group.chapterName == name;
}
}

ZQBookmarkViewController::ZQBookmarkViewController() = default;
ZQBookmarkViewController::~ZQBookmarkViewController() = default;

void ZQBookmarkViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    tableView->addGestureRecognizer(make<UILongPressGestureRecognizer>(this, [this](auto& press) {
        // The recognizer reports further states while the finger stays down; the menu is opened at
        // the first alone. A press beside the rows gives a path that showMenu turns away.
        if (press.state() == UIGestureRecognizer::Began)
            showMenu(tableView->indexPathForRowAtPoint(press.locationInView(tableView.get())));
    }));
    // Read once, when the view loads, so the kind of list has to be set before that.
    if (!listsNotes) return;
    emptyImageView->setImage(UIImage::imageNamed("iPhone_notes_empty"));
    emptyTitleLabel->setText("您还没有添加笔记");
    emptyTipLabel->setText("阅读时长按文字可以划线重点或写笔记");
}

void ZQBookmarkViewController::viewWillAppear(bool animated) {
    UIViewController::viewWillAppear(animated);
    reloadData();
}

void ZQBookmarkViewController::reloadData() {
    // This may be called before the view has been shown, and the table and labels used below come
    // with the view.
    loadViewIfNeeded();
    UIMenuController::sharedMenuController().hideMenu(false); // its row may be another one now
    loadDatas();
    tableView->setSeparatorColor(SidePanelColors::separator(nightMode));
    tableView->reloadData();
    updateEmptyView();
}

// A mark in a chapter that the contents don't list goes by the chapter before it.
void ZQBookmarkViewController::loadDatas() {
    using namespace ZQBookMarkDatabaseManager;
    groups.clear();
    for (const auto& mark :
         listsNotes ? notesForBook(book->bookId, ByPlace) : bookmarksForBook(book->bookId, ByPlace)) {
        // The name is brought up to date before the grouping below, which compares it.
        const QString name = delegate ? delegate->chapterNameForBookMark(mark) : QString();
        if (!name.isEmpty() && name != mark->chapterName) mark->nameChapter(name);
        if (delegate) mark->pageNum = delegate->pageNumForBookMark(mark);
        // Without a delegate every chapter counts as listed.
        const bool isListed = !delegate || delegate->isChapterShowInCategoryList(mark->chapterIndex);
        // Only the last group is compared, which works because the marks come ordered by place.
        // Marks in chapters 1, 2 and 3, with 2 unlisted, make two groups: 1 with two marks and 3
        // with one. The very first mark opens a group even if its chapter is unlisted, as there is
        // none to join.
        if (groups.isEmpty() || (isListed && !isSameChapter(groups.last(), *mark)))
            groups.append({mark->chapterIndex, textOrEmpty(mark->chapterName), {}});
        groups.last().bookMarks << mark;
    }
}

void ZQBookmarkViewController::updateEmptyView() {
    tableView->setHidden(groups.isEmpty());
    emptyView->setHidden(!groups.isEmpty());
    emptyTitleLabel->setTextColor(SidePanelColors::title(nightMode));
    emptyTipLabel->setTextColor(nightMode ? UIColor::lightGrayColor() : SidePanelColors::quiet(false));
}

double ZQBookmarkViewController::heightForHeaderInSection(UITableView*, int section) {
    // A group without a name gets no header; viewForHeaderInSection makes the same test and
    // returns null.
    return groups[section].chapterName.isEmpty() ? 0 : 50;
}

Ref<UIView> ZQBookmarkViewController::viewForHeaderInSection(UITableView*, int section) {
    // These must match the tags in the nib, where Title has to be a UILabel because the cast below
    // is unchecked.
    enum Tag { Title = 1, Line };
    if (groups[section].chapterName.isEmpty()) return nullptr;
    const auto header = UINib::view("ZQBookmarkHeader");
    if (parentViewController()) header->setBackgroundColor(parentViewController()->view()->backgroundColor());
    auto* title = static_cast<UILabel*>(header->viewWithTag(Title));
    title->setText(inChosenCharacters(groups[section].chapterName));
    title->setTextColor(nightMode ? QColor(Qt::white) : QColor(50, 50, 50));
    header->viewWithTag(Line)->setBackgroundColor(SidePanelColors::separator(nightMode));
    return header;
}

double ZQBookmarkViewController::heightForRow(UITableView* table, const NSIndexPath& path) {
    return ZQBookmarkCell::cellHeight(markAt(path)->noteText, table->width());
}

Ref<UITableViewCell> ZQBookmarkViewController::cellForRow(UITableView* table, const NSIndexPath& path) {
    const auto cell = table->dequeueReusableCell("cell");
    // The cast is unchecked, so "cell" must stand for a ZQBookmarkCell.
    static_cast<ZQBookmarkCell&>(*cell).configCellWithBookmark(*markAt(path), nightMode);
    return cell;
}

void ZQBookmarkViewController::didSelectRow(UITableView* table, const NSIndexPath& path) {
    table->deselectRow(path, false);
    if (delegate) delegate->gotoPageWithBookMark(markAt(path));
}

void ZQBookmarkViewController::showMenu(const NSIndexPath& path) {
    if (!path) return;
    // Sharing holds the mark itself, while the other two items hold the path and look the mark up
    // when chosen. That is why reloadData hides the menu before it rebuilds groups.
    const auto share = [this, mark = markAt(path)] {
        // Sharing is given the controller that holds the panel, or this one if there is no panel.
        UIViewController* panel = parentViewController();
        sharePassage(*book, mark->text, mark->noteText, SharedPassage::Note,
                     panel ? panel->parentViewController() : this);
    };
    QList<UIMenuItem> items{{"转到", [this, path] { didSelectRow(tableView.get(), path); }}};
    if (listsNotes) items.append({"分享", share});
    items.append({"删除", [this, path] { deleteMark(path); }});
    // An empty rectangle in the row's middle: a row at y 100, 320 wide and 80 high, gives the
    // point (160, 140).
    const QRectF middle(tableView->rectForRow(path).center(), QSizeF(0, 0));
    UIMenuController::sharedMenuController().showMenu(this, items, middle, tableView.get());
}

void ZQBookmarkViewController::deleteMark(const NSIndexPath& path) {
    // Without a delegate nothing is deleted, in the list or in the database.
    if (!delegate) return;
    // Taken out of groups before the table is told, since the table asks for its counts again and
    // they must fit the deletion. The Ref keeps the mark alive for the delegate below.
    const Ref<ZQBookMark> mark = groups[path.section].bookMarks.takeAt(path.row);
    ZQBookMarkDatabaseManager::deleteBookmark(*mark);
    // The last mark takes its chapter along, so a section is removed in place of a row.
    if (groups[path.section].bookMarks.isEmpty()) {
        groups.removeAt(path.section);
        tableView->deleteSections({path.section});
    } else {
        tableView->deleteRows({path});
    }
    delegate->didDeleteBookMark(mark);
    // Needed here because no reload follows; after the last mark the empty view takes the table's
    // place.
    updateEmptyView();
}

#include "moc_ZQBookmarkViewController.cpp"
