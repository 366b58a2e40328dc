#pragma once

// What the person at the keyboard may do. Each level includes those below; a higher one than is held costs its code.
enum class eAccessLevel : int
{
    Presenter = 1,    // runs what was prepared
    Author = 2,       // makes documents, users and meetings
    Facilitator = 3,  // changes settings, deletes and purges; every run begins here
    Administrator = 4 // sets up the system, and is asked no folder password
};
