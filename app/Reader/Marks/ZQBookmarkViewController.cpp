#include "app/Reader/Marks/ZQBookmarkViewController.h"

#include "app/Reader/Marks/ZQBookMarkDatabaseManager.h"
#include "app/Reader/Marks/ZQBookmarkCell.h"
#include "app/Reader/SidePanel/SidePanelColors.h"
#include "app/ZQFramework/Category/UIAlertViewExtension.h"
#include "platform/core/Classes.h"
#include "platform/ui/UIColor.h"
#include "platform/ui/UILongPressGestureRecognizer.h"

REGISTER_CLASS(ZQBookmarkViewController)

ZQBookmarkViewController::ZQBookmarkViewController() = default;
ZQBookmarkViewController::~ZQBookmarkViewController() = default;

void ZQBookmarkViewController::viewDidLoad() {
    UIViewController::viewDidLoad();
    tableView->setRowHeight(UITableView::automaticDimension);
    tableView->setDataSource(this);
    tableView->setDelegate(this);
    tableView->addGestureRecognizer(make<UILongPressGestureRecognizer>(this, [this](auto& press) {
        if (press.state() == UIGestureRecognizer::Began)
            askToDelete(tableView->indexPathForRowAtPoint(press.locationInView(tableView.get())));
    }));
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
    loadViewIfNeeded();
    loadDatas();
    tableView->setSeparatorColor(SidePanelColors::separator(nightMode));
    tableView->reloadData();
    updateEmptyView();
}

// A mark in a chapter that the contents don't list goes by the chapter before it.
void ZQBookmarkViewController::loadDatas() {
    using namespace ZQBookMarkDatabaseManager;
    rows.clear();
    for (const auto& mark :
         listsNotes ? notesForBook(book->bookId, ByPlace) : bookmarksForBook(book->bookId, ByPlace)) {
        QString chapterName = textOrEmpty(mark->chapterName);
        if (delegate) {
            mark->pageNum = delegate->pageNumForBookMark(mark);
            if (chapterName.isEmpty()) chapterName = delegate->chapterNameForBookMark(mark);
            if (!rows.isEmpty() && !delegate->isChapterShowInCategoryList(mark->chapterIndex))
                chapterName = rows.last().chapterName;
        }
        rows.append({mark, chapterName.isEmpty() ? book->name : chapterName});
    }
}

void ZQBookmarkViewController::updateEmptyView() {
    tableView->setHidden(rows.isEmpty());
    emptyView->setHidden(!rows.isEmpty());
    emptyTitleLabel->setTextColor(SidePanelColors::title(nightMode));
    emptyTipLabel->setTextColor(nightMode ? UIColor::lightGrayColor() : SidePanelColors::quiet(false));
}

Ref<UITableViewCell> ZQBookmarkViewController::cellForRow(UITableView* table, const NSIndexPath& path) {
    const auto cell = table->dequeueReusableCell("cell");
    const Row& row = rows[path.row];
    static_cast<ZQBookmarkCell&>(*cell).configCellWithBookmark(*row.mark, row.chapterName, nightMode);
    return cell;
}

void ZQBookmarkViewController::didSelectRow(UITableView* table, const NSIndexPath& path) {
    table->deselectRow(path, false);
    const Ref<ZQBookMark> mark = rows[path.row].mark;
    if (delegate) delegate->gotoPageWithBookMark(mark);
}

void ZQBookmarkViewController::askToDelete(const NSIndexPath& path) {
    if (!path || !delegate) return;
    const auto alert =
        showWithTitle(listsNotes ? "删除这条笔记？" : "删除这个书签？", {}, nullptr, 0, "取消", {"删除"});
    setAlertBlock(alert.get(), [self = QPointer(this), mark = rows[path.row].mark](auto*, int button) {
        if (!self || button == 0) return;
        ZQBookMarkDatabaseManager::deleteBookmark(*mark);
        self->reloadData();
        if (self->delegate) self->delegate->didDeleteBookMark(mark);
    });
}

#include "moc_ZQBookmarkViewController.cpp"
