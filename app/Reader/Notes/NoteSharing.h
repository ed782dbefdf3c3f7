#pragma once

#include <QString>

class UIViewController;
class ZQEBook;

enum class SharedPassage { Selection, Note };

// Offers a passage of a book, with the reader's note on it, to be shared.
void sharePassage(const ZQEBook& book, const QString& text, const QString& noteText, SharedPassage kind,
                  UIViewController* over);
