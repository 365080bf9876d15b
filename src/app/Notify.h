// The client's events: on(EVENT_BAG_CHANGE, ...) listens for what dispatchEvent(EVENT_BAG_CHANGE, ...) raises.
// An event belongs to the system it stands under, which raises it and fixes its fields. They stand behind it: "msg" is the server's
// message and "result" its result where nothing else is told, and "?" marks what is not always there.
#pragma once

#define NOTIFY(name) inline constexpr char name[] = #name

// Device, keyboard and voice
NOTIFY(EVENT_KEYBOARD_DOWN);                       // {key}
NOTIFY(EVENT_KEYBOARD_UP);                         // {key}
NOTIFY(EVENT_PHONE_STATUS_BAR_ORIENT_CHANGE);
NOTIFY(EVENT_PHONE_STATUS_CHANGE);                 // {key}
NOTIFY(EVENT_VOICE_STATR_CHANGE);                  // {state}

// The player's state
NOTIFY(EVENT_ACHIEVE_CHANGE);
NOTIFY(EVENT_ACTIVE_ANQI);
NOTIFY(EVENT_ACTIVE_SHENGQI);
NOTIFY(EVENT_ACTIVE_SHENGQISZ);
NOTIFY(EVENT_ADD_DROPITEMS);
NOTIFY(EVENT_ADD_MESSAGE);
NOTIFY(EVENT_ATTRIBUTE_UPDATE);
NOTIFY(EVENT_ATTR_SHAIZI);                         // {oldValue, newValue}
NOTIFY(EVENT_AUCTION_MYLIST);                      // {msg}
NOTIFY(EVENT_AUCTION_SEARCH);                      // {msg, result}
NOTIFY(EVENT_BAG_CHANGE);                          // {msg = item id -> {itemId, bType, posX, count}}
NOTIFY(EVENT_BOSS_FULI_COUNT);
NOTIFY(EVENT_BOSS_XUANSHNAG);
NOTIFY(EVENT_BOSS_XUANSHNAG_DEATH);                // {msg}
NOTIFY(EVENT_CARD_UP);                             // {index, bType}
NOTIFY(EVENT_CARD_WEAR);                           // {index, bType}
NOTIFY(EVENT_CHAT_MSG);                            // {msg, addPrivate, addPlayer}
NOTIFY(EVENT_CONNECT_FAILED);
NOTIFY(EVENT_CONNECT_ON);
NOTIFY(EVENT_DAY_UPDATE);
NOTIFY(EVENT_DUANZAO_CHANGE);
NOTIFY(EVENT_EYE_PET_CHANGE);
NOTIFY(EVENT_FAMILY_APPLY);
NOTIFY(EVENT_FAMILY_INFO);
NOTIFY(EVENT_FAMILY_JOB_CHANGE);
NOTIFY(EVENT_FASHION_JL_LV);                       // {fashionId}
NOTIFY(EVENT_FEIJIAN_SHOW_CHANGE);
NOTIFY(EVENT_FOUCE_ON);
NOTIFY(EVENT_FRIEND_APPLY);
NOTIFY(EVENT_FRIEND_ONLINE);
NOTIFY(EVENT_FRIEND_UPDATA);
NOTIFY(EVENT_FSINTENSIFY_REQ);                     // {msg}
NOTIFY(EVENT_FSZB_ACTIVE);
NOTIFY(EVENT_FSZB_LEVEL);
NOTIFY(EVENT_FUWEN_BAG);                           // {msgs = {itemId, count}}
NOTIFY(EVENT_FUWEN_EQUIP);                         // {msgs = {skillId}}
NOTIFY(EVENT_GEMOPEN_REQ);                         // {msg}
NOTIFY(EVENT_GEM_REQ);                             // {msg?}
NOTIFY(EVENT_HONGBAO_BOSS);
NOTIFY(EVENT_HUANHUA_LV);
NOTIFY(EVENT_INTENSIFY_REQ);                       // {msg}
NOTIFY(EVENT_ITEM_CD);                             // {group, id}
NOTIFY(EVENT_ITEM_CHANGE);                         // {params = {changeList, removeList, addList}}
NOTIFY(EVENT_ITEM_INDEX_INIT);
NOTIFY(EVENT_ITEM_USE_CHANGE);
NOTIFY(EVENT_JINGLIAN_TUMO);                       // {msg}
NOTIFY(EVENT_JUEXING_ACTIVE);
NOTIFY(EVENT_KAITIAN_LV_CHANGE);                   // {index}
NOTIFY(EVENT_KUAFULIANSAI_TIME);
NOTIFY(EVENT_LDINTENSIFY_REQ);                     // {msg}
NOTIFY(EVENT_LEVEL_CHANGE);                        // {is_sub}
NOTIFY(EVENT_LEVEL_SHENGQI);                       // {b_type}
NOTIFY(EVENT_LEVEL_SHENGQISZ);                     // {b_type}
NOTIFY(EVENT_LIEHUN_EQUIP_CHANGED);
NOTIFY(EVENT_LOGIN_CHECK_RESP);                    // {params?, result?}
NOTIFY(EVENT_LOGIN_INIT_RESP);                     // {result?}
NOTIFY(EVENT_LUCKLOOT_UPDATE);                     // {msg}
NOTIFY(EVENT_LZ_SET_SKILL);
NOTIFY(EVENT_NAME_CHANGED);
NOTIFY(EVENT_OWNER_CHANGED);                       // {msg, result}
NOTIFY(EVENT_PANEL_ON_ALERT);                      // {panel, visible}
NOTIFY(EVENT_PANGU_LV_CHANGE);                     // {index}
NOTIFY(EVENT_PET_CHANGE);                          // {bType}
NOTIFY(EVENT_POP_ALERT);                           // {params = {mType}}
NOTIFY(EVENT_QUICK_CHANGE);                        // {index?}
NOTIFY(EVENT_RECEIVE_LAST_MSG);                    // {id}
NOTIFY(EVENT_RECYCLE_EQUIP);                       // {id}
NOTIFY(EVENT_RECYCLE_TASK_UPDATE);                 // {msg, result}
NOTIFY(EVENT_REDPOINT_STATE);                      // {bType}
NOTIFY(EVENT_REFRESH_LUCKYLOOT);
NOTIFY(EVENT_REMOVE_MSG);
NOTIFY(EVENT_RING_JINGLIAN_NUM);
NOTIFY(EVENT_RYZB_ACTIVE);
NOTIFY(EVENT_RYZB_LEVEL);
NOTIFY(EVENT_SERVER_INIT_OVER);
NOTIFY(EVENT_SHENQI_ACTIVE);                       // {index}
NOTIFY(EVENT_SHENSHOU_CHANGED);
NOTIFY(EVENT_SHIEF_CHANGE);                        // {msg}
NOTIFY(EVENT_SHOP_BUY_SUC);                        // {msg, have_strone}
NOTIFY(EVENT_SHOP_LIMIT_REFRESH);                  // {msg, have_strone}
NOTIFY(EVENT_SHOUHUN_ACTIVE_STATUS);
NOTIFY(EVENT_SHOUHUN_EQUIP_CHANGED);
NOTIFY(EVENT_SJZB_ACTIVE);
NOTIFY(EVENT_SJZB_LEVEL);
NOTIFY(EVENT_SKILL_ADD_OR_REMOVE);                 // {msg}
NOTIFY(EVENT_SKILL_CDSHOW);                        // {id, pCD?}
NOTIFY(EVENT_SKILL_CHANGE);                        // {msg}
NOTIFY(EVENT_SKILL_EXP_CHANGE);
NOTIFY(EVENT_SKILL_LOCKBYVALUE);                   // {datas}
NOTIFY(EVENT_SOCKET_ERROR);                        // {code}
NOTIFY(EVENT_STLEVEL_CHANGE);                      // {msg, result}
NOTIFY(EVENT_STOREGE_INIT);
NOTIFY(EVENT_SUIT_LOSE);
NOTIFY(EVENT_SXZB_ACTIVE);
NOTIFY(EVENT_SXZB_LEVEL);
NOTIFY(EVENT_TAOZHUANG_ACTIVE);                    // {msg = {suit_cfg}}
NOTIFY(EVENT_TEAM_APPLY);                          // {msg}
NOTIFY(EVENT_TEAM_CHANGED);                        // {msg}
NOTIFY(EVENT_TEXT_TIPS);                           // {params}
NOTIFY(EVENT_TIME_DOWN);                           // {params}
NOTIFY(EVENT_TITLE_CHANGE);                        // {id}
NOTIFY(EVENT_TMZB_ACTIVE);
NOTIFY(EVENT_TMZB_LEVEL);
NOTIFY(EVENT_USE_CZTH_CHANGE);
NOTIFY(EVENT_WABAO_REMOVE);
NOTIFY(EVENT_WABAO_RESULT);                        // {type}
NOTIFY(EVENT_WING_CHANGE);
NOTIFY(EVENT_WING_UP);                             // {result?}
NOTIFY(EVENT_XUMI_ACTIVE);
NOTIFY(EVENT_XUNBAO_COUNT_CHANGE);
NOTIFY(EVENT_XUNBAO_EXCHANGE);                     // {msg}
NOTIFY(EVENT_XUNBAO_ITEMCOUNT_CHANGE);
NOTIFY(EVENT_XUNBAO_TYPE);                         // {msg}
NOTIFY(EVENT_YUANSUINTENSIFY_REQ);                 // {msg, type?}
NOTIFY(EVENT_YUANSU_GEM_MINE_COUNT);
NOTIFY(EVENT_YUANSU_HD_CHANGED);
NOTIFY(EVENT_ZHULING_REQ);                         // {msg}
NOTIFY(EVENT_ZSINTENSIFY_REQ);                     // {msg}
NOTIFY(EVENT_ZZFL_UPDATE);

// Panels and settings
NOTIFY(EVENT_CALL_PANEL_FUNC);                     // {func}
NOTIFY(EVENT_CEIL_NOTIFY);                         // {param = {name, bType, img, clickCall}}
NOTIFY(EVENT_CLOSE_PANEL);
NOTIFY(EVENT_GUIDE_CLICKED);
NOTIFY(EVENT_NEXT_GUIDE);
NOTIFY(EVENT_OPEN_PANEL);
NOTIFY(EVENT_PANEL_CLOSED);                        // {pName}
NOTIFY(EVENT_PANEL_OPENED);                        // {pName}
NOTIFY(EVENT_PANEL_STATE);                         // {pName, bType}
NOTIFY(EVENT_QUICK_BUY);                           // {itemId, count, showPanel?, onBuySuc?}
NOTIFY(EVENT_SETTING_CHANGE);
NOTIFY(EVENT_WINDOW_RESIZED);
NOTIFY(EVENT_XUMI_GETITEM);                        // {msg = {item_id, count, is_bind}}

// The world
NOTIFY(EVENT_ACTIVE_AREA_CHANGE);                  // {pars, type}
NOTIFY(EVENT_ADD_ATTACKER);                        // {par = who, a CCNetGhost}
NOTIFY(EVENT_ATTRIBUTE_CHANGE);                    // {msg = the changes}
NOTIFY(EVENT_AVATAR_CHANGE);
NOTIFY(EVENT_BUY_VIP_RIGHT);
NOTIFY(EVENT_CHANGE_SELECTTABINDEX);               // {tab}
NOTIFY(EVENT_GHOST_DIE);                           // {par = who, a CCNetGhost}
NOTIFY(EVENT_GHOST_REMOVE);
NOTIFY(EVENT_GUAJI_XUNLU);                         // {params = {mType, ...}}
NOTIFY(EVENT_IDLE_TIME);
NOTIFY(EVENT_MAP_AREA_CHANGE);                     // {canpk}
NOTIFY(EVENT_MAP_ENTER);                           // {lastMapId, flown = by a flight of the player's}
NOTIFY(EVENT_MAP_LEAVE);
NOTIFY(EVENT_NOTIFY_INJURY);                       // {id, hp?, shake?, maxhp?}
NOTIFY(EVENT_NOTIFY_NEIJIA_CHANGE);                // {id}
NOTIFY(EVENT_NOTIFY_YUANSUDUN_CHANGE);             // {id}
NOTIFY(EVENT_PICK_FINISH);
NOTIFY(EVENT_PK_RELATION_CHANGE);
NOTIFY(EVENT_REMOVE_ATTACKER);                     // {par = who, a CCNetGhost}
NOTIFY(EVENT_SELFHP_CHANGE);
NOTIFY(EVENT_SELFNJ_CHANGE);
NOTIFY(EVENT_SELF_DEAD);                           // {params}
NOTIFY(EVENT_SELF_RELIVE);
NOTIFY(EVENT_XIEYI_SHOW);                          // {index}

// Combat and tasks
NOTIFY(EVENT_BREAK_HANGUP_TYPE);                   // {type}
NOTIFY(EVENT_COLLECT_REXP);                        // {result, msg}
NOTIFY(EVENT_FRESH_NPC_FLAG);                      // {srcid, status?}
NOTIFY(EVENT_NOTIFY_HERO_ATTACK);                  // {id}
NOTIFY(EVENT_NOTIFY_SELF_INJURY);
NOTIFY(EVENT_PLAYER_ATTACK_SELF);                  // {par = who, a CCNetGhost}
NOTIFY(EVENT_SCENE_SHAKE);                         // {delay}
NOTIFY(EVENT_SKILL2_CHANGE);                       // {skillId, skill2Id}
NOTIFY(EVENT_SKILL_UPDATE_CDSHOW);                 // {id}
NOTIFY(EVENT_TASK_ADD);                            // {data = the task, task = its row}
NOTIFY(EVENT_TASK_ADD_BY_TYPE);                    // {type}
NOTIFY(EVENT_TASK_CHANGE);                         // {data = the task, task = its row}
NOTIFY(EVENT_TASK_REMOVE);                         // {data = the task, task = its row}
NOTIFY(EVENT_TASK_REMOVE_BY_TYPE);                 // {type}
NOTIFY(EVENT_TASK_WEEK_ADD);                       // {data = the task, task = its row}
NOTIFY(EVENT_TASK_WEEK_CHANGE);                    // {data = the task, task = its row}
NOTIFY(EVENT_TASK_WEEK_REMOVE);
NOTIFY(EVENT_TASK_XIANSH_CHANGE);
NOTIFY(EVENT_TASK_ZZBK_CHANGE);
NOTIFY(EVENT_TASK_ZZTXZ_CHANGE);
NOTIFY(EVENT_UPDATE_BUFF);

// System opening and red dots
NOTIFY(EVENT_DUANZAO_YUANSUCHANGE);
NOTIFY(EVENT_FAMILY_RED_POINT_UPDATE);
NOTIFY(EVENT_FAMILY_SHOP);                         // {msg, result}
NOTIFY(EVENT_SYSTEM_CHANGE);
NOTIFY(EVENT_SYSTEM_CLOSE);                        // {data = the system's row}
NOTIFY(EVENT_SYSTEM_OPEN);                         // {data = the system's row, open?}
NOTIFY(EVENT_YUNYING_UPDATE);                      // {id, not_change?}
NOTIFY(EVENT_ZHUANSHI_SHENGJI);
NOTIFY(EVENT_ZYZJ_ACTIVE);
NOTIFY(EVENT_ZYZJ_ACTIVE_SYS);
NOTIFY(EVENT_ZYZJ_RESET);
NOTIFY(EVENT_ZYZJ_UPGRADE);
NOTIFY(EVENT_ZZHW_UPGRADE);

// HUD: map strip and target
NOTIFY(EVENT_CLOSE_MINI_DUN);
NOTIFY(EVENT_MAP_TOUCHED);                         // {pos = {x, y}}
NOTIFY(EVENT_PKMODE_CHANGE);
NOTIFY(EVENT_SHOW_MAP_EXIT);                       // {param}
NOTIFY(EVENT_SHOW_MINI_DUN);                       // {avatarId}

// HUD: centre, top buttons and notices
NOTIFY(EVENT_ACTIVE_TIME_OVER);                    // {id}
NOTIFY(EVENT_CLOSE_TIME_DOWN);                     // {pName}
NOTIFY(EVENT_CONTINUE_TASK);
NOTIFY(EVENT_SHOW_TOPBTN);                         // {show?}
NOTIFY(EVENT_TEXT_TIPS_DOWN);

// Bag
NOTIFY(EVENT_AUCTION_BUY_RESP);
NOTIFY(EVENT_TZJH_CLOSE);
NOTIFY(EVENT_ZHIHUAN_GET);                         // {itemInfo}
NOTIFY(EVENT_ZHIHUAN_PUT);                         // {itemInfo}

// Skills
NOTIFY(EVENT_LZ_ACTIVE_SYS);
NOTIFY(EVENT_XINGHE_UPGRADE);

// Chat
NOTIFY(EVENT_OPEN_PRIVATE_CHAT);                   // {msg}

// Character and wardrobe
NOTIFY(EVENT_BUY_FAIRY);
NOTIFY(EVENT_HUANHUA_ACTIVE);                      // {itemId}

// Activities
NOTIFY(EVENT_ACTIVE_EVERY_DAY_RECHARGE);           // {msg}
NOTIFY(EVENT_ACTIVE_FKMS);                         // {msg, result}
NOTIFY(EVENT_ACTIVE_HYDZK);                        // {msg}
NOTIFY(EVENT_ACTIVE_KFJBP_REFRESH);
NOTIFY(EVENT_ACTIVE_LOCAL_STATUS_REFRESH);         // {id}
NOTIFY(EVENT_ACTIVE_OPEN_CHANGE);                  // {id, status}
NOTIFY(EVENT_ACTIVE_SSAY_REFRESH);                 // {msg}
NOTIFY(EVENT_ACTIVE_STATUS_CHANGE);                // {id, status}
NOTIFY(EVENT_ACTIVE_TOUZI);                        // {msg, id}
NOTIFY(EVENT_ACTIVE_XYZP);                         // {msg, result}
NOTIFY(EVENT_ACTIVE_ZHOURIFULI);                   // {msg}
NOTIFY(EVENT_FIRST_RECHARGE_REFRESH);              // {msg}
NOTIFY(EVENT_QDHD_UPDATE_ACTIVE);
NOTIFY(EVENT_TYHD_UPDATE_RED);                     // {hdId?}
NOTIFY(EVENT_YUNYING_1352);                        // {msg, result}
NOTIFY(EVENT_YUNYING_1353);                        // {msg, result}
NOTIFY(EVENT_YUNYING_UPDATE_RED);                  // {hdId}

// Recharge and VIP
NOTIFY(EVENT_CHENGZHANGJIJIN_TOUZI);
NOTIFY(EVENT_JINRITUIJIAN_CJTZ_CHANGE);
NOTIFY(EVENT_JINRITUIJIAN_CWQM_CHANGE);
NOTIFY(EVENT_JINRITUIJIAN_CWSL_CHANGE);
NOTIFY(EVENT_JINRITUIJIAN_CZTH_CHANGE);            // {id}
NOTIFY(EVENT_JINRITUIJIAN_LINGCHONG_CHANGE);
NOTIFY(EVENT_JINRITUIJIAN_LJCZ_CHANGE);
NOTIFY(EVENT_JINRITUIJIAN_OPEN_TEHUI_CHANGE);
NOTIFY(EVENT_JINRITUIJIAN_RECHARGE_CHANGE);        // {id}
NOTIFY(EVENT_JINRITUIJIAN_RMB_CHANGE);
NOTIFY(EVENT_JINRITUIJIAN_SCLB_RECHARGE_CHANGE);
NOTIFY(EVENT_JINRITUIJIAN_STATE);                  // {id}
NOTIFY(EVENT_JINRITUIJIAN_TZJL_CHANGE);
NOTIFY(EVENT_JINRITUIJIAN_VIP_TEQUAN_CHANGE);
NOTIFY(EVENT_JINRITUIJIAN_XUNBAO_CHANGE);
NOTIFY(EVENT_RECHARGE_CZTH_CHANGE);
NOTIFY(EVENT_RECHARGE_INIT);
NOTIFY(EVENT_RECHARGE_OPEN);
NOTIFY(EVENT_RECHARGE_SUCCESS);
NOTIFY(EVENT_RECHARGE_XBFZG_CHANGE);
NOTIFY(EVENT_RECHARGE_ZCSZ_CHANGE);
NOTIFY(EVENT_VIP_CARD_CHANGE);

// Guild
NOTIFY(EVENT_FAMILY_FAMILY_BAG);                   // {real_id}

// Guide
NOTIFY(EVENT_BOSS_TREATURE_TICK);
NOTIFY(EVENT_GUIDE_CLOSE);                         // {groupId}
NOTIFY(EVENT_GUIDE_TRIGGERONE);
NOTIFY(EVENT_STRONGER_PLAYER);                     // {list}

// Daily plays
NOTIFY(EVENT_FORBIDDEN_GOLD);                      // {forbidden}

// Gear sets and consecration
NOTIFY(EVENT_QILING_CHANGE);
NOTIFY(EVENT_SHQP_ACTIVE_GM_SYS);
NOTIFY(EVENT_SHQP_ACTIVE_SYS);
NOTIFY(EVENT_SHQP_UPGRADE_SYS);

// Divine beasts and constellations
NOTIFY(EVENT_SHENSHOU_ZHIHUAN);
NOTIFY(EVENT_XINGXIU_SHENGJI);

// Artefacts
NOTIFY(EVENT_FEIJIAN_HH_RED_POINT_UPDATE);
NOTIFY(EVENT_SKILL_ANQI);
NOTIFY(EVENT_XSZC_EQUIP_CHANGED);
NOTIFY(EVENT_YISHOU_HH_RED_POINT_UPDATE);

// Demon form
NOTIFY(EVENT_RUMO_SHOW_HIDE);
NOTIFY(EVENT_RUMO_UPGRADE);

// Element chapter
NOTIFY(EVENT_ACTIVE_YUANSU);

// Operations events
NOTIFY(EVENT_QDHD_GOTO_ID);                        // {id}
NOTIFY(EVENT_QDHD_UPDATE_RED);                     // {hdId}
NOTIFY(EVENT_YUNYING_XBFZG_STATE);                 // {data}

// Operations events: further pages
NOTIFY(EVENT_FLPS_UPDATE_ACTIVE);

// Events with pages of their own
NOTIFY(EVENT_ACTIVE_RYZL);                         // {msg, result}
NOTIFY(EVENT_FBBK_UPDATE_RED);
NOTIFY(EVENT_QUESTION_CHANGE);
NOTIFY(EVENT_SZMJ_UPDATE);
NOTIFY(EVENT_XIANSHI_ITEM);                        // {item_info}

#undef NOTIFY
