#pragma once

class UIViewController;

// While the page is in sight, the user is told why a book has not come.
void tellOfDownloadFailures(UIViewController* page);
