#pragma once

#include "platform/core/AsyncTask.h"

// The device's dictionaries: the readings and meanings of Chinese characters, and English words.
namespace Dictionary {
struct Entry {
    QString word;
    QString reading; // of a character
    QString meaning;
};

bool isInstalled();
// What is known of each character and word in the term, in their order.
AsyncTask<QList<Entry>> lookUp(const QString& term);
}
