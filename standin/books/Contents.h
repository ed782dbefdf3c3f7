#pragma once

#include "standin/core/World.h"

// The tables of contents.
namespace standin {
namespace Books {
constexpr qint64 heroes = 1960000004; // 三侠五义: a running serial of 250 chapters
}

// Of a row of `books`. A serial's chapter has its place, counted from 1, as its id.
QStringList chapterTitlesOf(const Row& book);
bool isFreeChapter(const Row& serial, qint64 chapterId);
}
