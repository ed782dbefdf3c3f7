/*
 * Shows a book's reading progress as a ring, the totals of its notes and bookmarks, and a timeline
 * of them in a table. buildUI() loads the marks once into a list of rows, which the table's
 * callbacks index by path.row. The first viewDidAppear() sets the ring going. A tap on a mark, or
 * the menu of a long press, posts a notification to jump there and closes the screen.
 */
#include "app/Reader/Trace/ZQBookTraceViewController.h"

#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Notes/NoteSharing.h"
#include "app/Reader/Trace/TraceCells.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"
#include "platform/ui/UILongPressGestureRecognizer.h"
#include "platform/ui/UINavigationItem.h"
#include "platform/ui/UINib.h"
#include "platform/ui/popover/UIMenuController.h"

REGISTER_CLASS(ZQBookTraceViewController)

namespace {
struct TraceRow {
    const char* identifier;
    double height;
};
// The order must follow TraceEntry::Kind: Day, Record, Finished, Started. A Record, number 1, thus
// gets "tcmark" and a height of 79.
constexpr TraceRow traceRows[] = {{"tcsumm", 56}, {"tcmark", 79}, {"tcend", 56}, {"tcbe", 44}}; // by kind

NSAttributedString traceTotal(qsizetype count, const QString& unit) {
    NSAttributedString text(QString::number(count),
                            {{NSFontAttributeName, QVariant::fromValue(UIFont::systemFontOfSize(18))}});
    text.append(NSAttributedString(' ' + unit));
    return text;
}
}

void ZQBookTraceViewController::buildUI() {
    ZQViewController::buildUI();
    noCareAD = true;
    setTitle("我的足迹");
    if (UIView* bar = navigationBarBackground()) bar->setBackgroundColor(QColor(40, 44, 51));
    const auto back = make<UIBarButtonItem>(UIImage::imageNamed("reader_top_back"));
    back->setTarget(this, [this](UIBarButtonItem*) { dismissViewController(true); });
    back->view()->accessibilityLabel = "返回";
    navigationItem()->setLeftBarButtonItem(back);

    // The ring needs the book before setProgress(1), which decides by it whether the button to
    // write is shown.
    circleProgress->book = book;
    // Once the last animation has played, the ring stands full before the screen appears.
    if (book->hasPlayedFinishAnimation) circleProgress->setProgress(1);
    circleProgress->writeButton->addTarget(
        this, [this] { emit gotoBookBarAndPublish(); }, UIControl::TouchUpInside);

    sectionViewForTimeline = UINib::view("TraceTimelineHeader", this);
    loadNotesAndBookmarks();
    table->setDataSource(this);
    table->setDelegate(this);
    table->addGestureRecognizer(make<UILongPressGestureRecognizer>(
        this, [this](UIGestureRecognizer& press) { handleLongPress(press); }));
}

void ZQBookTraceViewController::loadNotesAndBookmarks() {
    using namespace ZQBookMarkDatabaseManager;
    // Newest first is the order that traceTimeline() needs.
    const Marks marks = allBookmarksAndNotesForBook(book->bookId, NewestFirst);
    const auto bookmarks =
        std::ranges::count(marks, qint64(ZQBookMark::Bookmark), [](auto& mark) { return mark->type; });
    // Whatever is not a bookmark counts as a note, as in the counts of each day.
    noteNumberLabel->setAttributedText(traceTotal(marks.size() - bookmarks, "条笔记"));
    bookmarkNumberLabel->setAttributedText(traceTotal(bookmarks, "条书签"));
    notesAndBookmarks = traceTimeline(*book, marks);
}

// The ring fills at every visit, the last time at the first one after the end of the book.
void ZQBookTraceViewController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    // The view can appear again, for instance after a screen above it closes; the ring fills only
    // the first time.
    if (std::exchange(hasAppeared, true)) return;
    // An unfinished book shows at least 1 percent. This sets the target to which playAnimation()
    // then climbs from 0.
    circleProgress->setProgress(book->readingFinished() ? 1 : std::max(0.01f, book->readProgress));
    if (book->hasPlayedFinishAnimation) return;
    circleProgress->playAnimation();
    if (!book->readingFinished()) return;
    // Saved as soon as the last animation starts, so the next visit does not repeat it.
    book->hasPlayedFinishAnimation = true;
    book->saveToShelf();
}

double ZQBookTraceViewController::heightForRow(UITableView*, const NSIndexPath& path) {
    return traceRows[notesAndBookmarks[path.row].kind].height;
}

Ref<UITableViewCell> ZQBookTraceViewController::cellForRow(UITableView*, const NSIndexPath& path) {
    const TraceEntry& entry = notesAndBookmarks[path.row];
    const Ref<UITableViewCell> cell = table->dequeueReusableCell(traceRows[entry.kind].identifier);
    // The cast is unchecked: the cell behind each identifier in traceRows must be a
    // ZQTraceTimelineCell.
    auto& row = static_cast<ZQTraceTimelineCell&>(*cell);
    row.showEntry(entry);
    // Nothing lies above the top row. It is set for each row, as a reused cell may come from
    // another place.
    row.upperLine->setHidden(path.row == 0);
    return cell;
}

void ZQBookTraceViewController::didSelectRow(UITableView*, const NSIndexPath& path) {
    // Days and milestones have no mark, so a tap on them does nothing.
    if (const auto mark = notesAndBookmarks[path.row].mark) jumpTo(mark);
}

void ZQBookTraceViewController::jumpTo(const Ref<ZQBookMark>& mark) {
    NotificationCenter::shared().post(NOTIFICATION_JUMP_WITH_BOOKMARK, nullptr,
                                      {{"jumpto", QVariant::fromValue(mark)}});
    dismissViewController(true);
}

void ZQBookTraceViewController::handleLongPress(const UIGestureRecognizer& press) {
    // One press reports several states; only its beginning opens the menu.
    if (press.state() != UIGestureRecognizer::Began) return;
    const NSIndexPath path = table->indexPathForRowAtPoint(press.locationInView(table.get()));
    // value() gives an empty entry for a row outside the list, and its null mark ends the method
    // below.
    const Ref<ZQBookMark> mark = notesAndBookmarks.value(path.row).mark;
    if (!mark || mark->type == ZQBookMark::Bookmark) return;
    UIMenuController::sharedMenuController().showMenu(
        this,
        {{"分享", [=, this] { sharePassage(*book, mark->text, mark->noteText, SharedPassage::Note, this); }},
         {"跳转", [=, this] { jumpTo(mark); }}},
        table->rectForRow(path), table.get());
}

#include "moc_ZQBookTraceViewController.cpp"
