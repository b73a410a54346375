#pragma once

// Something that an ObjectPool lends out again and again.
class ISession {
public:
    virtual ~ISession() = default;
    virtual void Init() = 0;  // once, when it is new
    virtual void Reset() = 0; // each time it is handed out again
};
