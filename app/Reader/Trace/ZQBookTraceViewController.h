/*
 * Puts a ring and a table over one book. The controller is its table's data source and delegate,
 * and both roles read the one list that buildUI() fills, so the book must be set before the view
 * is built.
 */
#pragma once

#include "app/Reader/Trace/TraceTimeline.h"
#include "app/Reader/Trace/ZQTraceCircleProgressView.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UITableView.h"

// How far the open book has been read, and when what was marked in it. Presented in a navigation controller.
class ZQBookTraceViewController : public ZQViewController,
                                  public UITableViewDataSource,
                                  public UITableViewDelegate {
    Q_OBJECT
    FIELD(Ref<ZQReadBook>, book)
    FIELD(Ref<UITableView>, table)
    FIELD(Ref<ZQTraceCircleProgressView>, circleProgress)
    FIELD(Ref<UILabel>, noteNumberLabel)
    FIELD(Ref<UILabel>, bookmarkNumberLabel)
public:
    // Comes from the ring's button to write; the screen does not close itself on it.
    Q_SIGNAL void gotoBookBarAndPublish();

    void buildUI() override;
    void viewDidAppear(bool animated) override;

private:
    void loadNotesAndBookmarks();
    void handleLongPress(const UIGestureRecognizer& press);
    void jumpTo(const Ref<ZQBookMark>& mark);

    // Days and milestones are rows like the marks, not sections.
    int numberOfRowsInSection(UITableView*, int) override { return int(notesAndBookmarks.size()); }
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    double heightForRow(UITableView*, const NSIndexPath& path) override;
    // The same view each time, loaded in buildUI().
    Ref<UIView> viewForHeaderInSection(UITableView*, int) override { return sectionViewForTimeline; }
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

    // In the order of the table's rows, so path.row is the index.
    QList<TraceEntry> notesAndBookmarks;
    Ref<UIView> sectionViewForTimeline;
    bool hasAppeared = false;
};
