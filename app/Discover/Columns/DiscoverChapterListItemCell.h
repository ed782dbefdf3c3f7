/*
 * Shows one chapter card and turns taps on its praise and comment buttons into cell events. The
 * slots report through notifyEvent, so the work itself is left to whoever handles the events of
 * the cell.
 */
#pragma once

#include "app/ZQ50UI/Motion/ZQBubbleButton.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class DiscoverChapterListItemModel;

// A card of a column, in one of the layouts DiscoverChapterType0ListItemCell to …Type3…, which differ in
// their pictures.
class DiscoverChapterListItemCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, chapterTitle)
    FIELD(Ref<UILabel>, chapterAuthor)
    FIELD(Ref<UILabel>, chapterSummary)
    FIELD(QList<Ref<UIImageView>>, chapterImageViews)
    FIELD(Ref<ZQBubbleButton>, scanButton)
    FIELD(Ref<ZQBubbleButton>, commentButton)
    FIELD(Ref<ZQBubbleButton>, praiseButton)
public:
    enum Event { Praise, Comments };

    Ref<DiscoverChapterListItemModel> card() const;
    void setModel(const QVariant& model) override;

    void celebratePraise();
    void setReaded();

private:
    // The slot changes nothing on the card itself. It only reports the tap and passes the tapped
    // button along.
    Q_SLOT void praiseTapped() { notifyEvent(Praise, praiseButton); }
    Q_SLOT void commentsTapped() { notifyEvent(Comments, commentButton); }
    void showPictures(const DiscoverChapterListItemModel& card);

    Subscription following;
};
