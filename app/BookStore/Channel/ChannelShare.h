/*
 * Offers the two ways to share from the channel pages, each shown over the given page.
 */
#pragma once

#include "app/ZQ50API/Channel/ChannelRecords.h"

class UIViewController;

void shareChannel(const ChannelList& channel, UIViewController* page);
void shareBookList(const ChannelBookList& list, const ChannelList& channel, UIViewController* page);
