/*
 * Declares the page that reports a chat partner, and the cell for one reason. Whoever opens the
 * page sets custId and nickName before send runs, since they say who is reported.
 */
#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIBarButtonItem.h"
#include "platform/ui/UITableView.h"

class ZQChatReportTableViewCell : public UITableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UIButton>, stateBtn)
    FIELD(Ref<NSLayoutConstraint>, lineLeft)
};

// Reports the partner of a chat.
class ZQChatReportViewController : public ZQViewController,
                                   public UITableViewDataSource,
                                   public UITableViewDelegate {
    Q_OBJECT
    FIELD(QString, custId)
    FIELD(QString, nickName)
    FIELD(Ref<UITableView>, tableView)
public:
    void buildData() override;
    void buildUI() override;

    int numberOfRowsInSection(UITableView*, int section) override;
    Ref<UITableViewCell> cellForRow(UITableView*, const NSIndexPath& path) override;
    void didSelectRow(UITableView*, const NSIndexPath& path) override;

    Q_SLOT void send();

private:
    // Shown as marked only while isMarked is true, so the page opens without a mark.
    int chosenRow = 0;
    bool isMarked = false;
};
