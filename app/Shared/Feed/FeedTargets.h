#pragma once

#include "app/ZQ50API/Deeds.h"

// Where the taps on an item lead. Some kinds are praised under another TargetSource than they are opened
// with; the server goes by the id alone.
struct FeedTargets {
    enum Page { None, Article, Post, Channel };

    static FeedTargets of(const QVariant& model);

    QString id;
    Page page = None;
    int articleSource = 0;
    QString articleChannel;
    QString sourceChannel, sourceBar;
    QString author;
    int praiseSource = 0; // 0: it can't be praised
    Ref<Deeds> deeds;
};
