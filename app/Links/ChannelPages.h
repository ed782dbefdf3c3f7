#pragma once

#include "app/ZQ50API/Book/StrategySearchBookModel.h"
#include "app/ZQ50API/Comment/CommentRecords.h"
#include "platform/ui/UIViewController.h"

// Channels, and the articles in them and in the columns of the discover tab.

void openChannelPage(const QString& channelId);
void openChannelListPage(const QString& columnCode);
Ref<UIViewController> channelList(const QString& columnCode); // to be a part of another page
void openChannelsPage();                                      // all of them
void openColumnPage(TargetSource::Kind source);               // the articles of a column

// From where an article's page is opened: its parameter "enterFrom".
namespace ArticleOrigin {
enum { Elsewhere, Channel = 8, Article = 9, WebPage = 11 };
}

struct ArticleLink {
    TargetSource::Kind source = TargetSource::None;
    QString id = {};
    QString channelId = {};
    int from = ArticleOrigin::Elsewhere;
    bool showsComments = false;
};
void openArticlePage(const ArticleLink& article);

// Writes a guide, an article that recommends books.
void writeGuide(const QList<Ref<StrategySearchBookModel>>& books = {});
