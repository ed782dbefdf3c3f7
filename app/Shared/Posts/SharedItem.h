#pragma once

#include <QString>

class BarPostListModel;
class UIViewController;

// What a post shares: a book, a channel, an article, a bar, another post, a book list or a topic.
QString sharedItemTitle(const BarPostListModel& post); // "查看书籍"; empty when it shares nothing
void openSharedItem(const BarPostListModel& post, UIViewController* page);
