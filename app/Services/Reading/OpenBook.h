#pragma once

#include "app/Services/Reading/ZQBaseReaderViewController.h"

// The one door into every book. It opens when the user may read it now, by his reading plan, his loan or his
// membership; otherwise he is told why not, and may renew or buy it. He is also told when its file can't be
// read. A reader that is open closes only when another book takes its place. The sample of a book that he
// owns, or that his plan brings, is replaced by the whole one, which takes another tap. `page` may lie in no
// navigation, as a pop-up does, which then goes.
void openBook(const Ref<ZQEBook>& book, UIViewController* page, const Block& closed = {},
              int from = ZQBaseReaderViewController::FromShelf);

// One that comes from outside, as soon as it has arrived on the shelf: null when it can't. Whatever lies over
// the pages closes first, unless the file can't be read.
void openHandedOverBook(const QString& file, const AsyncTask<Ref<ZQEBook>>& arrival);

// At the start: goes on with the book in which the application ended, if the user has chosen so.
void reopenLastBook();
