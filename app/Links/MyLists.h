#pragma once

// Push the pages of the user's own lists, each below the header with its total.
namespace MyLists {
void openBells(bool showsSilver = false);
void openOrders();
void openPaperOrders();
void openVip();

// These need an account: a guest gets the login page.
void openPoints();
void openCardsAndTickets();
void openBars();
void openChannels();
void openNotes();
void openCollectedBooks();
void openCollectedArticles();
void openCollectedPosts();
void openPublications();
}
