#pragma once

class HttpDownload;

/// What the server answered, such as 404; 0 when it didn't.
int HttpCodeOf(const HttpDownload& download);

/// For the player to tell. A code that only the error's text holds has 1000 added. 0 when there is none.
int FailureCodeOf(const HttpDownload& download);
