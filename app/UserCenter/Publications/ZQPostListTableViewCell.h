/*
 * Declares the cell for a listed post, which adds a headline and a tappable bar name to the shared
 * cell.
 */
#pragma once

#include "app/UserCenter/Lists/DeedHeadlineView.h"
#include "app/UserCenter/Lists/ListedItemCell.h"
#include "platform/ui/UIButton.h"

// A PostListModel, in the layouts ZQPostListTableViewCell_Style1, 3 and 4.
class ZQPostListTableViewCell : public ListedItemCell {
    Q_OBJECT
    FIELD(Ref<DeedHeadlineView>, headlineView)
    FIELD(Ref<UIButton>, barNameButton)

public:
    void setModel(const QVariant& model) override;
    // Reports the tap as a Bar event, leaving the navigation to the receiver.
    Q_SLOT void tapSource() { notifyEvent(Bar, barNameButton); }
};
