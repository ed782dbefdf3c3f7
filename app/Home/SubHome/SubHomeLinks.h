#pragma once

#include "app/Home/SubHome/SectionModels.h"

// Where the things of the sub-home lead. What lacks its target opens nothing.
namespace SubHomeLinks {
void openBanner(const Banner& banner);
void openTag(const TaglinkList& tag);
void openMore(const SectionFooterModel& footer);
void openBookList(const DigestList& list);
void openChannel(const QString& id);
void openBar(const QString& id);
void openBook(const BookInfo& book);
}
