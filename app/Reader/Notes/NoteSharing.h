#pragma once

#include <QString>

class UIViewController;
class ZQEBook;

enum class SharedPassage { Selection = 1, Note = 2 }; // the module types of the share pop-up

// Offers a passage of a book, with the reader's note on it, to be shared.
void sharePassage(const ZQEBook& book, const QString& text, const QString& noteText, SharedPassage kind,
                  UIViewController* over);
