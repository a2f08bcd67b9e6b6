#pragma once

class HttpDownload;

/// What the server answered, such as 404; 0 when it didn't.
int HttpCodeOf(const HttpDownload& download);
