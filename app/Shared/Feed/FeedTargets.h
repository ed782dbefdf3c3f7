#pragma once

#include "app/ZQ50API/Comment/CommentRecords.h"
#include "app/ZQ50API/Deeds.h"

// Where the taps on an item lead. Some kinds are praised under another TargetSource than they are opened
// with; the server goes by the id alone.
struct FeedTargets {
    enum Page { None, Article, Post, Channel };

    static FeedTargets of(const QVariant& model);

    QString id;
    Page page = None;
    TargetSource::Kind articleSource = TargetSource::None;
    QString articleChannel;
    QString sourceChannel, sourceBar;
    QString author;
    TargetSource::Kind praiseSource = TargetSource::None; // it can't be praised
    Ref<Deeds> deeds;
};
