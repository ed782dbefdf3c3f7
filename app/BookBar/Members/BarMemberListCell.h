/*
 * Declares a member's row and the test of who is a bar's master. The test is shared, so that the
 * order of the rows and the cell's report button can't disagree. A tap on that button travels to
 * the page's controller as the event number Report.
 */
#pragma once

#include "app/ZQ50API/Bar/BarActions.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

inline bool isBarMaster(const BarMemberListModel& member) { return member.memberStatus == 3; }

// Its model is a BarMemberListModel.
class BarMemberListCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIButton>, complaintButton)
    FIELD(Ref<UIImageView>, headPhotoImageView)
    FIELD(Ref<UILabel>, nickNameLabel)
    FIELD(Ref<UIImageView>, sexImageView)
    FIELD(Ref<UIImageView>, titleImageView)
public:
    enum Event { Report }; // a tap elsewhere opens the person's page

    void setModel(const QVariant& model) override;

    Q_SLOT void report() { notifyEvent(Report, complaintButton); }
    Q_SLOT void explainBadge();

private:
    qint64 barOwnerLevel = 0;
};
