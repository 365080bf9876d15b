// The way into the game: a server, a character, the world. SceneLogin and SceneSelectServer are this, with and without an
// account to type.
#pragma once
#include <memory>

#include "app/manager/LoginManager.h"
#include "app/scenes/scene.h"
#include "engine/widgets.h"

class LoginScene : public Scene {
protected:
    void init(Node root) override;
    virtual void buildAccount() {}                 // fills what the page has for it
    virtual bool readAccount() { return true; }    // false: it told the player what is missing

    Node root_, page_;
    std::unique_ptr<LoginManager> login_;

private:
    void chooseDefault();
    void choose(int index);                        // -1: the login service's advice
    void showServer();
    void openList();
    void openNotice();

    void enter();
    void join();                                   // the server that has just been asked for
    void showRoles(const Value& roles);
    void createRole(const std::string& name, int job, const std::string& invitation);
    void enterGame(const std::string& role);

    void wait(std::string_view text);              // covers everything until stopWaiting()
    void waitForServer(std::string_view text);     // the game's; when nothing comes for too long, it fails
    void stopWaiting();
    void fail(std::string_view text);              // back to the choice of a server

    Node waiting_, roles_;
    std::string told_;                             // by the server, while its answer is awaited
    bool autoGoes_ = false;                        // joins the server as soon as it has answered
};
