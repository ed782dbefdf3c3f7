#pragma once

#include <QtGlobal>

// What a push, an advert, a share or a shared message is about. The numbers are the servers'.
enum class ContentKind : quint64 {
    Book = 0,
    Passage = 1,
    Note = 2,
    Channel = 5,
    BookList = 6,
    ChannelArticle = 7,
    DiscoverArticle = 8,
    PartOfBook = 9,   // no page shares one
    Application = 11, // also the shake page
    ReadingData = 12,
    WebPage = 15,
    Bar = 16,
    Post = 17,
    PictureInBook = 18,
    BookGift = 19,
    GuideArticle = 20,
    VipPage = 21,
    Invitation = 22,
    Plan = 23,
    TodaysReading = 24,
    TodaysRank = 25,
    DayCelebration = 26,
    FinishedTraining = 27,
    FinishedPlan = 28,
    ReadingActivity = 29,
    FinishedActivity = 30,
};
