#pragma once

#include "app/Shared/Activities/ReadActivityCommonView.h"
#include "app/ZQ50API/Plan/PlanRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "app/ZQ50UI/Widgets/ZQ50CoverView.h"
#include "platform/ui/UIButton.h"

// As many avatars as fit into a line; when there are more, the last place says so.
class ImagePhotosView : public UIView {
    Q_OBJECT
public:
    void setJoinUsers(const QList<Ref<Joinusers>>& users);

private:
    QList<Ref<Joinusers>> joinUsers;
};

// A training on its plan's page.
class ReadPlanDetailCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ZQ50CoverView>, bookCoverImage)
    FIELD(Ref<UILabel>, bookTitleLabel)
    FIELD(Ref<UIImageView>, statusImageView)
    FIELD(Ref<UILabel>, todayTargetLabel)
    FIELD(Ref<UILabel>, todayReadLabel)
    FIELD(Ref<UILabel>, totalProgressLabel)
    FIELD(Ref<NSLayoutConstraint>, totalProgressWidth)
    FIELD(Ref<NSLayoutConstraint>, targetProgressWidth)
    FIELD(Ref<UILabel>, readCountLabel)
    FIELD(Ref<ImagePhotosView>, thumnailView)
    FIELD(Ref<UIButton>, readButton)
    FIELD(Ref<NSLayoutConstraint>, bottomViewHeightConstraint)
public:
    enum Event { Read = 150, Status = 151, Book = 153 };
    enum DownloadStatus { Idle, Downloading, Downloaded, DownloadFailed }; // of a Trainings

    void setModel(const QVariant& model) override;

private:
    void showProgress(const Trainings& training);
    Q_SLOT void readTapped();
    Q_SLOT void statusTapped() { notifyEvent(Status); }
    Q_SLOT void bookTapped() { notifyEvent(Book); }
};

// The heading above an activity; its model is an ActivitySectioinModel.
class ReadActivitySectionCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
public:
    void setModel(const QVariant& model) override;
};

// The activity that the user takes part in; its model is an Activitylist.
class MyActivityCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ReadActivityCommonView>, commonView)
    FIELD(Ref<UILabel>, readCountLabel)
    FIELD(Ref<UILabel>, praiseCountLabel)
    FIELD(Ref<UILabel>, commentCountLabel)
    FIELD(Ref<UILabel>, timeLabel)
public:
    void setModel(const QVariant& model) override;

private:
    Subscription following;
};
