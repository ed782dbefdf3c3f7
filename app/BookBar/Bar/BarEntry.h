#pragma once

// From where a bar's page is opened: its parameter "comeFromWhere".
enum class BarEntry {
    Elsewhere = 0,
    Square = 1,
    MyBars = 4,
    ReaderToPublish = 5,
    ReaderToRead = 6,
    JustCreated = 7,
    BookPage = 12,
    BookPageToPost = 13,
    BookPageToVote = 14,
};
