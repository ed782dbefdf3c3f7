#pragma once

#include "standin/books/Zip.h"
#include "standin/core/Row.h"

// Comics are drawn from "serials/comics.json": for each work two figures, some scenes, and what is said.
namespace standin {
constexpr int comicPagesOfChapter = 6;
constexpr qsizetype comicPageBytes = 256 * 1024; // each is filled up to this, so that sizes are known undrawn

bool hasComic(const Row& book);
QString comicTitle(const Row& book, qsizetype index); // of a chapter that the work's text does not have

// The files of a chapter, which lie in one folder. Places count from 1.
QList<ZipEntry> comicPictures(const Row& book, int place, const QString& title, bool draws = true);
QByteArray comicChapterPage(int place);
}
