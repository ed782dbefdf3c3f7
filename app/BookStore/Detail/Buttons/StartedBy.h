#pragma once

class ZQEBook;

// The button of a book's page that started a download. The book keeps it, so that a page that is opened while
// the book is on its way shows it at the same button.
enum class StartedBy { Other, Read, Borrow, Whole, PaperTrial };

void setStartedBy(ZQEBook& download, StartedBy button);
StartedBy startedBy(const ZQEBook& download);
