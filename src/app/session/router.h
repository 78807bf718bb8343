#pragma once

// Opens the screen that a banner, a mission, a goods panel or the guide points at.
class Router {
public:
    static void MoveContent(int content);  // one of eMoveType
};
